#pragma once

#include <cstdint>
#include <string>
#include <string_view>

enum class TypeRetourChariot : std::uint8_t { CrLf, Lf, Cr };
std::string_view TexteRetourChariot(TypeRetourChariot type);

// Every line break, of any kind, becomes one of this kind.
std::string ConvertirRetoursChariot(std::string_view texte, TypeRetourChariot type);

// Cuts lines longer than `largeur` characters after the last space that fits, or in the middle of a longer word.
std::string CouperLignes(std::string_view texte, std::size_t largeur, TypeRetourChariot type);
std::string CouperLignesAvecSeparateur(std::string_view texte, std::string_view separateur, std::size_t largeur);
