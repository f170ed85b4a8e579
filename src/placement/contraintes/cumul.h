#pragma once

#include <algorithm>
#include <array>
#include <cstdint>

#include "types/semaines/domaine.h"

// A count for each week, kept as one week set for each binary digit: all weeks are added to and compared at once.
class TCumul {
 public:
  void Incrementer(TypeDomaine semaines, Cardinal contribution = 1) {
    FChiffresUtiles = std::max(FChiffresUtiles, Propager(semaines, contribution, 0));
  }
  // Takes back what was added.
  void Decrementer(TypeDomaine semaines, Cardinal contribution = 1) { Propager(semaines, contribution, ~Bits{0}); }

  // The weeks, among these, whose count is greater.
  TypeDomaine DomaineDepassantSeuil(std::int64_t seuil, TypeDomaine semaines) const {
    if (seuil < 0) return semaines;
    if (seuil >> FChiffresUtiles != 0) return {};
    Bits superieures = 0;
    for (int rang = 0; rang < FChiffresUtiles; ++rang) {
      superieures = (seuil >> rang & 1) != 0 ? superieures & FChiffres[rang] : superieures | FChiffres[rang];
    }
    return TypeDomaine::DepuisInt64(static_cast<std::int64_t>(superieures)) & semaines;
  }

 private:
  using Bits = std::uint64_t;
  static constexpr int kChiffres = 24;

  // Adds or, with all bits of `soustraire` set, subtracts. Answers how many digits it went through.
  int Propager(TypeDomaine semaines, Cardinal contribution, Bits soustraire) {
    const auto masque = static_cast<Bits>(semaines.EnInt64());
    Bits retenue = 0;
    int rang = 0;
    for (; rang < kChiffres && (contribution != 0 || retenue != 0); ++rang, contribution >>= 1) {
      const Bits terme = (contribution & 1) != 0 ? masque : 0, ancien = FChiffres[rang] ^ soustraire;
      FChiffres[rang] ^= terme ^ retenue;
      retenue = (ancien & terme) | (retenue & (ancien ^ terme));
    }
    return rang;
  }

  std::array<Bits, kChiffres> FChiffres{};
  int FChiffresUtiles = 0;
};
