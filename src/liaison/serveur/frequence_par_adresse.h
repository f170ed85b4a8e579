#pragma once

#include <map>

#include "plateforme/boucle.h"
#include "plateforme/reseau/adresses.h"

// How often each address does something. They all begin anew with each period.
class FrequenceParAdresse {
 public:
  FrequenceParAdresse(const Boucle& boucle, std::chrono::seconds periode, int nombreMax)
      : FBoucle(boucle), FPeriode(periode), FNombreMax(nombreMax) {}

  // Counts once more. True beyond the number that an address is granted.
  bool Depasse(TIPAddress adresse) {
    // Addresses can be forged: when they fill the memory, forgetting them all grants each of them little.
    if (FBoucle.Maintenant() - FDebut >= FPeriode || FNombres.size() == kAdressesMax) {
      FNombres.clear();
      FDebut = FBoucle.Maintenant();
    }
    return ++FNombres[adresse] > FNombreMax;
  }

 private:
  static constexpr std::size_t kAdressesMax = 4096;

  const Boucle& FBoucle;
  const std::chrono::seconds FPeriode;
  const int FNombreMax;
  Boucle::Horloge::time_point FDebut;
  std::map<TIPAddress, int> FNombres;  // since then
};
