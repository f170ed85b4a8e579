#pragma once

#include <cstdint>
#include <filesystem>

// Changes one byte of an existing file: that cannot be done by half. Nothing is flushed. Throws EFichier.
void EcrireOctetEnPlace(const std::filesystem::path& chemin, std::uintmax_t position, char octet);

// Sets the disk to write what stands from `position` on, and does not wait: the flush that must still follow finds part
// of its work done, and tells what went wrong.
void DevancerSynchronisation(const std::filesystem::path& chemin, std::uintmax_t position);
