#include "fondation/valeurs/guid.h"

#include <cstring>

#include "plateforme/aleatoire.h"

std::string GuidEnChaine(const TGuid& guid) {
  constexpr std::string_view kChiffres = "0123456789ABCDEF";
  std::string texte = "{00000000-0000-0000-0000-000000000000}";
  for (std::size_t i = 0; i < 16; ++i) {
    texte[guids::kPositions[i]] = kChiffres[guid.octets[i] >> 4];
    texte[guids::kPositions[i] + 1u] = kChiffres[guid.octets[i] & 0xF];
  }
  return texte;
}

TGuid TQoFactoryGUID::Creer() {
  TGuid guid;
  std::memcpy(guid.octets.data(), OctetsAleatoires(16).data(), 16);
  // What marks a random one: version 4, variant 1.
  guid.octets[7] = static_cast<std::uint8_t>((guid.octets[7] & 0x0F) | 0x40);
  guid.octets[8] = static_cast<std::uint8_t>((guid.octets[8] & 0x3F) | 0x80);
  return guid;
}
