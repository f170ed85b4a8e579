/*
 * Turns a count of half places into a text of hours and minutes by integer division.
 */
#include "domaine/temps/duree_places.h"

#include <fmt/format.h>

#include "application/langues/textes_communs.h"

std::string ConvertirDureeEnChaine(Cardinal demiPlaces, Cardinal placesParHeure, std::string_view separateur) {
  if (placesParHeure != 1 && placesParHeure != 2 && placesParHeure != 4 && placesParHeure != 6) return {};
  // Fractions of a minute are dropped: with 4 places an hour, 13 half places are 1 hour and 5 * 60
  // / 8 = 37 minutes.
  const Cardinal parHeure = 2 * placesParHeure, minutes = demiPlaces % parHeure * 60 / parHeure;
  return fmt::format("{:2}{}{:02}", demiPlaces / parHeure, separateur.empty() ? SupConstH() : std::string(separateur),
                     minutes);
}
