#pragma once

#include <cstdint>
#include <filesystem>

// Changes one byte of an existing file: that cannot be done by half. Nothing is flushed. Throws EFichier.
void EcrireOctetEnPlace(const std::filesystem::path& chemin, std::uintmax_t position, char octet);
