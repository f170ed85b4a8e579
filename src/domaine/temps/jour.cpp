/*
 * Names the days of the week in the chosen form and case, and shifts a day without leaving its
 * week.
 */
#include "domaine/temps/jour.h"

#include <algorithm>

#include "application/langues/textes_communs.h"
#include "plateforme/textes.h"

std::string TJourCX::JourToStr(TypeJourCX jour, FormeNom forme, Lettres lettres) {
  if (jour < 1 || jour > 7) return {};
  const auto& noms = forme == FormeNom::Longue ? kNomsJours : kNomsJoursCourts;
  const std::string nom = noms[static_cast<std::size_t>(jour - 1)]();
  if (lettres == Lettres::Minuscules) return nom;
  // The cut is asked of PositionCaractere because a first letter may take more than one byte.
  const std::size_t fin = lettres == Lettres::Majuscules ? nom.size() : PositionCaractere(nom, 1);
  return ::Majuscules(nom.substr(0, fin)) + nom.substr(fin);
}

TypeJourCX TJourCX::JourCXDecaleDeDeltaJoursMemeSemaine(TypeJourCX jour, int& delta, TypeJourCX premierJour) {
  // The rank, 0 to 6, of the day in a week that begins on premierJour; adding 7 avoids a negative
  // remainder.
  const int rang = (jour - premierJour + 7) % 7;
  // Day 6 in a week from day 1 has rank 5, so a delta of 4 becomes 1 and the answer is day 7.
  delta = std::clamp(delta, -rang, 6 - rang);
  return (jour + delta + 6) % 7 + 1;
}
