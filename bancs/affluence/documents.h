#pragma once

#include <filesystem>

// How long a class waits for a document that its teacher tells it to open, alone and beside a stranger who asks for all
// documents of the school. `dossier` gets a small school of its own. False when a target is missed.
bool MesurerDocuments(const std::filesystem::path& programme, const std::filesystem::path& dossier);
