#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "plateforme/types.h"

// "{454F9B8B-6D59-4B4D-A0D5-0B40AFB5F880}", in upper case. Bytes are stored in another order than they are written: the
// first three groups begin with their low byte.
std::string GuidEnChaine(const TGuid& guid);

namespace guids {

constexpr int ValeurChiffre(char c) {
  if (c >= '0' && c <= '9') return c - '0';
  const char minuscule = static_cast<char>(c | 0x20);
  return minuscule >= 'a' && minuscule <= 'f' ? minuscule - 'a' + 10 : -1;
}

// Where each stored byte stands in the text.
inline constexpr std::uint8_t kPositions[16] = {7, 5, 3, 1, 12, 10, 17, 15, 20, 22, 25, 27, 29, 31, 33, 35};

}  // namespace guids

// Nothing when the text has another form. Any letter case.
constexpr std::optional<TGuid> ChaineEnGuid(std::string_view texte) {
  if (texte.size() != 38 || texte.front() != '{' || texte.back() != '}') return {};
  for (const std::size_t tiret : {9, 14, 19, 24}) {
    if (texte[tiret] != '-') return {};
  }
  TGuid guid;
  for (std::size_t i = 0; i < 16; ++i) {
    const int haut = guids::ValeurChiffre(texte[guids::kPositions[i]]);
    const int bas = guids::ValeurChiffre(texte[guids::kPositions[i] + 1u]);
    if (haut < 0 || bas < 0) return {};
    guid.octets[i] = static_cast<std::uint8_t>(haut << 4 | bas);
  }
  return guid;
}

// "{...}"_guid: a constant, checked by the compiler.
consteval TGuid operator""_guid(const char* texte, std::size_t taille) {
  return ChaineEnGuid(std::string_view(texte, taille)).value();
}

class TQoFactoryGUID {
 public:
  TQoFactoryGUID() = delete;
  static TGuid Creer();  // random: no other program makes the same
  static std::string CreateGUID() { return GuidEnChaine(Creer()); }
};
