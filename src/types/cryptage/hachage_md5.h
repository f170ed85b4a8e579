#pragma once

#include <filesystem>
#include <functional>
#include <string>

// Upper-case hexadecimal digests. A file that cannot be read throws.
std::string MD5Fichier(const std::filesystem::path& nomFichier);

// Digests `longueur` bytes from `debut` on: up to the end when 0 or too many, from the beginning when `debut` lies
// beyond the end. `continuer` learns the position after each block; when it answers false, so does the digest: "".
std::string MD5FichierPartiel(const std::filesystem::path& nomFichier, std::uint64_t debut, std::uint64_t longueur,
                              const std::function<bool(std::uint64_t position)>& continuer = {});
