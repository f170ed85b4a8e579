#pragma once

#include <optional>

#include "plateforme/aes_compteur.h"
#include "plateforme/types.h"

// The cipher envelope of the link, under the key that a text gives.
class TClassCryptageClientServeur {
 public:
  explicit TClassCryptageClientServeur(std::string_view clef);

  static constexpr std::size_t DimensionDuFluxResultat(std::size_t taille) { return taille - taille % 16 + 56; }
  void Chiffrer(std::string_view clair, Octets& sortie) const;  // appends
  Octets Chiffrer(std::string_view clair) const;

  // Nothing when its lengths are wrong, when it is damaged or under another key.
  std::optional<Octets> Dechiffrer(std::string_view enveloppe) const;
  // Only the lengths count: another key gives as many bytes without a meaning.
  std::optional<Octets> DechiffrerSansControle(std::string_view enveloppe) const;

 private:
  AesCompteur FAes;
};
