#pragma once

#include <fmt/format.h>

#include <algorithm>
#include <chrono>
#include <ctime>
#include <string_view>

#include "plateforme/types.h"

// Microseconds of processor time for one call: the best of five rounds, so that a busy machine does not decide.
double Microsecondes(int fois, const auto& appel) {
  double meilleur = 1e9;
  for (int tour = 0; tour < 5; ++tour) {
    const auto debut = std::clock();
    for (int i = 0; i < fois; ++i) appel();
    meilleur = std::min(meilleur, 1e6 * static_cast<double>(std::clock() - debut) / CLOCKS_PER_SEC / fois);
  }
  return meilleur;
}

inline void Afficher(std::string_view titre, double microsecondes) {
  fmt::print("{:<44}{:>9.2f} us{:>12.0f}/s\n", titre, microsecondes, 1e6 / microsecondes);
}

// Prints a ratio beside its target; false when that is missed.
enum class Cible { AuPlus, AuMoins };
inline bool Comparer(std::string_view titre, double rapport, Cible sens, double cible) {
  const bool atteinte = sens == Cible::AuPlus ? rapport <= cible : rapport >= cible;
  fmt::print("{:<44}{:>9.2f}    target: at {} {:g}{}\n", titre, rapport, sens == Cible::AuPlus ? "most" : "least",
             cible, atteinte ? "" : "   MISSED");
  return atteinte;
}

// One for each file beside this one; false when a target is missed.
bool MesurerPremiereReponse();
bool MesurerEmploiDuTemps(Cardinal nombreCours);
bool MesurerAppels(class ProgrammeMesure& programme);
bool MesurerCharge(ProgrammeMesure& programme, std::chrono::seconds duree);
