#pragma once

#include <filesystem>

// A file that is replaced is first written beside its place, under a hidden name. It stays there when the program is
// killed.
std::filesystem::path NomDeCopiePartielle(const std::filesystem::path& fichier);  // another each time
bool EstCopiePartielle(const std::filesystem::path& fichier);                     // by its name

// Those of this file, and of names that begin with its own. For whoever has it for himself.
void EffacerCopiesPartielles(const std::filesystem::path& fichier);
