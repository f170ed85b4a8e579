#pragma once

#include <map>

#include "plateforme/boucle.h"
#include "plateforme/reseau/adresses.h"

// How often each of them does something: an address, an account. They all begin anew with each period.
template <typename Qui>
class Frequence {
 public:
  Frequence(const Boucle& boucle, std::chrono::seconds periode, int nombreMax)
      : FBoucle(boucle), FPeriode(periode), FNombreMax(nombreMax) {}

  // Counts once more. True beyond the number that each is granted.
  bool Depasse(const Qui& qui) {
    // Addresses can be forged: when they fill the memory, forgetting them all grants each of them little.
    if (FBoucle.Maintenant() - FDebut >= FPeriode || FNombres.size() == kQuiMax) {
      FNombres.clear();
      FDebut = FBoucle.Maintenant();
    }
    return ++FNombres[qui] > FNombreMax;
  }

 private:
  static constexpr std::size_t kQuiMax = 4096;

  const Boucle& FBoucle;
  const std::chrono::seconds FPeriode;
  const int FNombreMax;
  Boucle::Horloge::time_point FDebut;
  std::map<Qui, int> FNombres;  // since then
};
