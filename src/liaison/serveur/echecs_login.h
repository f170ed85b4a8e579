#pragma once

#include <map>

#include "plateforme/boucle.h"
#include "plateforme/reseau/adresses.h"

// An address that has failed to log in five times within a minute waits for the end of that minute.
class EchecsLogin {
 public:
  explicit EchecsLogin(const Boucle& boucle) : FBoucle(boucle) {}

  void Noter(TIPAddress adresse) {
    std::erase_if(FEchecs, [this](const auto& echecs) { return echecs.second.fin <= FBoucle.Maintenant(); });
    if (FEchecs.size() == kAdressesMax && !FEchecs.contains(adresse)) FEchecs.erase(FEchecs.begin());
    ++FEchecs.try_emplace(adresse, Echecs{FBoucle.Maintenant() + std::chrono::minutes(1)}).first->second.nombre;
  }
  bool EstBloquee(TIPAddress adresse) const {
    const auto connue = FEchecs.find(adresse);
    return connue != FEchecs.end() && connue->second.nombre >= kEchecsMax && connue->second.fin > FBoucle.Maintenant();
  }

 private:
  static constexpr int kEchecsMax = 5;
  static constexpr std::size_t kAdressesMax = 4096;
  struct Echecs {
    Boucle::Horloge::time_point fin;
    int nombre = 0;
  };

  const Boucle& FBoucle;
  std::map<TIPAddress, Echecs> FEchecs;
};
