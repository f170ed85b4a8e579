#include "types/semaines/domaine.h"

#include <optional>

#include "fondation/valeurs/intervalles.h"
#include "plateforme/textes.h"

namespace {

std::optional<Cardinal> LireSemaine(std::string_view texte) {
  const auto semaine = EnNombre<Cardinal>(texte);
  return semaine >= 1u && semaine <= TypeDomaine::kDerniereSemaine ? semaine : std::nullopt;
}

}  // namespace

std::string TypeDomaine::EnChaine() const {
  return IntervallesEnChaine(
      kDerniereSemaine, [this](Cardinal semaine) { return Contient(semaine); },
      [](Cardinal semaine) { return std::to_string(semaine); });
}

bool TypeDomaine::DepuisChaine(std::string_view intervalles) {
  *this = {};
  if (intervalles.size() < 2 || intervalles.front() != '[' || intervalles.back() != ']') return false;
  intervalles = intervalles.substr(1, intervalles.size() - 2);
  while (!intervalles.empty()) {
    const std::string_view element = intervalles.substr(0, intervalles.find(','));
    const std::size_t points = element.find("..");
    const auto debut = LireSemaine(element.substr(0, points));
    const auto fin = points == std::string_view::npos ? debut : LireSemaine(element.substr(points + 2));
    if (!debut || !fin) return false;
    *this |= Intervalle(*debut, *fin);
    intervalles.remove_prefix(std::min(element.size() + 1, intervalles.size()));
  }
  return true;
}
