#include "fondation/valeurs/methodes.h"

#include <fmt/chrono.h>
#include <fmt/format.h>

std::string TexteDeTrace(double valeur) { return fmt::format("{:.15g}", valeur); }

std::string TexteDeTrace(TDateTime valeur) {
  using namespace std::chrono;
  constexpr sys_days kJourZero = year(1899) / 12 / 30;
  constexpr double kBorne = 2e6;  // some 5000 years to either side
  if (!(std::abs(valeur.jours) < kBorne)) return TexteDeTrace(valeur.jours);
  const sys_seconds instant = kJourZero + round<seconds>(duration<double, days::period>(valeur.jours));
  return fmt::format("{:%d/%m/%Y %H:%M:%S}", fmt::gmtime(instant.time_since_epoch().count()));
}

std::string TexteDeTrace(const TObjetSerialisable* valeur) {
  return fmt::format("${:08X}", reinterpret_cast<std::uintptr_t>(valeur));
}

std::string IndenterTrace(std::string_view lignes) {
  std::string resultat;
  while (!lignes.empty()) {
    const std::size_t longueur = std::min(lignes.find('\n'), lignes.size() - 1) + 1;
    resultat.append("  ").append(lignes.substr(0, longueur));
    lignes.remove_prefix(longueur);
  }
  return resultat;
}
