#pragma once

#include <fmt/format.h>

#include <algorithm>
#include <chrono>
#include <random>
#include <stdexcept>
#include <string_view>

#include "plateforme/types.h"

// The same numbers each time, from 0 to `borne` - 1.
struct Hasard {
  std::mt19937 suite{1};
  Cardinal operator()(Cardinal borne) { return static_cast<Cardinal>(suite() % borne); }
};

// Nanoseconds of one of the `nombre` things that a call does: the best of many rounds, so that a busy machine does not
// decide. `somme` receives what the last call answered.
double Nanosecondes(std::size_t nombre, std::uint64_t& somme, const auto& appel) {
  using Horloge = std::chrono::steady_clock;
  double meilleur = 1e12;
  const auto fin = Horloge::now() + std::chrono::milliseconds(400);
  do {
    const auto debut = Horloge::now();
    somme = appel();
    meilleur = std::min(meilleur, std::chrono::duration<double, std::nano>(Horloge::now() - debut).count());
  } while (Horloge::now() < fin);
  return meilleur / static_cast<double>(nombre);
}

// What we are measured beside, and how many times its speed we must reach.
struct Etalon {
  std::string_view nom;
  double cible;
};
inline constexpr Etalon kMessagePack = {"MessagePack", 1};
inline constexpr Etalon kCopie = {"memory copy", 0.2};   // which checks no length and converts nothing
inline constexpr Etalon kBitset = {"std::bitset", 0.8};  // nearly the same instructions: the rest is noise
inline constexpr Etalon kIcu = {"ICU", 0.5};             // which gets its texts already in UTF-16

inline int ciblesManquees = 0;

// Both answer a number that depends on all they did: it must be the same.
void Comparer(std::string_view titre, std::size_t nombre, const auto& nous, Etalon etalon, const auto& autre) {
  std::uint64_t notreSomme = 0, sonSomme = 0;
  const double notre = Nanosecondes(nombre, notreSomme, nous), son = Nanosecondes(nombre, sonSomme, autre);
  const bool atteinte = son / notre >= etalon.cible;
  ciblesManquees += !atteinte;
  fmt::print("{:<36}ours {:>7.1f} ns   {:<12}{:>7.1f} ns   times {:.2f}, target {}{}\n", titre, notre, etalon.nom, son,
             son / notre, etalon.cible, atteinte ? "" : ": MISSED");
  if (notreSomme != sonSomme) throw std::runtime_error("the two do not answer the same");
}

// One for each file beside this one.
void MesurerStockage();
void MesurerSemaines();
void MesurerTextes();
