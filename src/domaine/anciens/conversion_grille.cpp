/*
 * Translates places of an old weekly grid into a new one. Remplacer comes first, as it supplies
 * the old grid and completes the new one. A place is then split into its day and its rank in that
 * day; the rank is scaled by the places per hour, and the day renumbered among the new working
 * days. Intervals shrink to what remains of them.
 */
#include "domaine/anciens/conversion_grille.h"

#include <algorithm>
#include <tuple>

void TConversionGrille::Remplacer(TypeParametresTemps& grille) {
  // Copied before the fields below are overwritten. FNouvelle is set last, so that it also has the
  // grid's other settings and whatever CalculerGrille works out.
  FAncienne = grille;
  grille.PlacesParJour = FNouvelle.PlacesParJour;
  grille.HeuresParJour = FNouvelle.HeuresParJour;
  grille.JoursOuvres = FNouvelle.JoursOuvres;
  grille.CalculerGrille();
  FNouvelle = grille;
}

Cardinal TConversionGrille::Nombre(Cardinal places) const {
  // The product is taken in 64 bits so that it cannot overflow. From 4 places per hour to 2, 3
  // places give 3 * 2 / 4 = 1.
  return static_cast<Cardinal>(std::uint64_t{places} * FNouvelle.PlacesParHeure / FAncienne.PlacesParHeure);
}

Cardinal TConversionGrille::Duree(Cardinal places) const {
  // A single place would give 0 in that case, and is raised to 1.
  return std::clamp(Nombre(places), 1u, FNouvelle.PlacesParJour);
}

TypeJourCX TConversionGrille::AncienJour(Cardinal place) const {
  return FAncienne.JoursOuvres.IJourDansLaGrilleEnIJourCX(static_cast<int>(place / FAncienne.PlacesParJour));
}

Cardinal TConversionGrille::DebutDuJour(TypeJourCX jour) const {
  // Only for a working day of the new grid; callers check that first.
  return static_cast<Cardinal>(FNouvelle.JoursOuvres.IJourCXEnIJourDansLaGrille(jour)) * FNouvelle.PlacesParJour;
}

std::optional<Cardinal> TConversionGrille::Place(Cardinal place, Cardinal nouvelleDuree) const {
  const TypeJourCX jour = AncienJour(place);
  const Cardinal placeDuJour = Nombre(place % FAncienne.PlacesParJour);
  // The second test keeps a course from running over into the next day.
  if (!FNouvelle.JoursOuvres.EstUnJourOuvre(jour) || placeDuJour + nouvelleDuree > FNouvelle.PlacesParJour) return {};
  return DebutDuJour(jour) + placeDuJour;
}

std::optional<Cardinal> TConversionGrille::PremierePlaceDepuis(Cardinal place) const {
  Cardinal placeDuJour = Nombre(place % FAncienne.PlacesParJour);
  // When the day is gone or too short, the search goes on at the first place of the following
  // days, up to day 7.
  for (TypeJourCX jour = AncienJour(place); jour <= 7; ++jour, placeDuJour = 0) {
    if (FNouvelle.JoursOuvres.EstUnJourOuvre(jour) && placeDuJour < FNouvelle.PlacesParJour) {
      return DebutDuJour(jour) + placeDuJour;
    }
  }
  return {};
}

// The last new place that begins before the old one ends.
std::optional<Cardinal> TConversionGrille::DernierePlaceJusqua(Cardinal place) const {
  const Cardinal fin = (place % FAncienne.PlacesParJour + 1) * FNouvelle.PlacesParHeure;
  // Rounded up, then one less for the last place included. From 2 places per hour to 4, old place
  // 3 gives fin = 16, then (16 + 1) / 2 - 1 = 7.
  Cardinal placeDuJour =
      std::min((fin + FAncienne.PlacesParHeure - 1) / FAncienne.PlacesParHeure, FNouvelle.PlacesParJour) - 1;
  for (TypeJourCX jour = AncienJour(place); jour >= 1; --jour, placeDuJour = FNouvelle.PlacesParJour - 1) {
    if (FNouvelle.JoursOuvres.EstUnJourOuvre(jour)) return DebutDuJour(jour) + placeDuJour;
  }
  return {};
}

bool TConversionGrille::ConvertirIntervalleAncienneGrille(Cardinal& debut, Cardinal& fin) const {
  const auto premiere = PremierePlaceDepuis(debut), derniere = DernierePlaceJusqua(fin);
  // The ends cross when the interval lay wholly in time that the new grid lacks. The arguments are
  // then left untouched.
  if (!premiere || !derniere || *premiere > *derniere) return false;
  debut = *premiere;
  fin = *derniere;
  return true;
}

bool TConversionGrille::ConvertirIntervalleAncienneGrille(Cardinal& semaineDebut, Cardinal& debut, Cardinal& semaineFin,
                                                          Cardinal& fin) const {
  const auto premiere = PremierePlaceDepuis(debut), derniere = DernierePlaceJusqua(fin);
  // With no place left in its week, the start moves to place 0 of the next week, and likewise the
  // end to the last place of the week before. Pairs compare by week first, then by place.
  const std::pair nouveauDebut(premiere ? semaineDebut : semaineDebut + 1, premiere.value_or(0));
  const std::pair nouvelleFin(derniere ? semaineFin : semaineFin - 1,
                              derniere.value_or(FNouvelle.PlacesParSemaineMoins1()));
  if (nouveauDebut > nouvelleFin) return false;
  std::tie(semaineDebut, debut) = nouveauDebut;
  std::tie(semaineFin, fin) = nouvelleFin;
  return true;
}
