// Only the product's other programs use it.
#pragma once

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <limits>
#include <span>
#include <string>
#include <string_view>

#include "fondation/valeurs/enumerations.h"
#include "plateforme/types.h"

namespace valeurs_texte {

bool LireBooleen(std::string_view texte);
char16_t LireCaractere(std::string_view texte);
std::int64_t LireEntier(std::string_view texte, std::int64_t minimum, std::int64_t maximum);
long double LireReel(std::string_view texte, long double maximum);
std::size_t LireRang(std::string_view texte, std::span<const std::string_view> noms);
TGuid LireGuid(std::string_view texte);

}  // namespace valeurs_texte

// The value that a text formatter wrote as this text; dates are not read back. Throws EConvertError, or EReadError for
// a name that the enumeration lacks.
template <typename T>
T LireValeurTexte(std::string_view texte) {
  using Limites = std::numeric_limits<T>;
  if constexpr (std::same_as<T, bool>) {
    return valeurs_texte::LireBooleen(texte);
  } else if constexpr (Enumere<T>) {
    return static_cast<T>(valeurs_texte::LireRang(texte, enumerations::kNoms<T>));
  } else if constexpr (std::same_as<T, char16_t>) {
    return valeurs_texte::LireCaractere(texte);
  } else if constexpr (std::integral<T>) {
    return static_cast<T>(valeurs_texte::LireEntier(texte, Limites::min(), std::int64_t{Limites::max()}));
  } else if constexpr (std::floating_point<T>) {
    return static_cast<T>(valeurs_texte::LireReel(texte, Limites::max()));
  } else if constexpr (std::same_as<T, TGuid>) {
    return valeurs_texte::LireGuid(texte);
  } else {
    return std::string(texte);
  }
}
