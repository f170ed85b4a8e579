#pragma once

#include <fmt/format.h>

#include <algorithm>
#include <chrono>
#include <string_view>

#include "plateforme/types.h"

// Microseconds of one call: the best of five rounds, so that a busy machine does not decide.
double Microsecondes(int fois, const auto& appel) {
  using Horloge = std::chrono::steady_clock;
  double meilleur = 1e9;
  for (int tour = 0; tour < 5; ++tour) {
    const auto debut = Horloge::now();
    for (int i = 0; i < fois; ++i) appel();
    meilleur = std::min(meilleur, std::chrono::duration<double, std::micro>(Horloge::now() - debut).count() / fois);
  }
  return meilleur;
}

inline void Afficher(std::string_view titre, double microsecondes) {
  fmt::print("{:<44}{:>9.2f} us{:>12.0f}/s\n", titre, microsecondes, 1e6 / microsecondes);
}

// One for each file beside this one.
void MesurerPremiereReponse();
void MesurerEmploiDuTemps(Cardinal nombreCours);
