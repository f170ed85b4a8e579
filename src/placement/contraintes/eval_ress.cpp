/*
 * Keeps, for one resource, what surrounds each place of each week: courses on either side, the
 * distance to the nearest, and the free stretch. The table starts as copies of one empty day; each
 * occupation is then split by day and its effect spread outwards in the weeks concerned. Scoring
 * reads just the entries at the first and last places of a course, so the occupations must be
 * added before values are asked for.
 */
#include "placement/contraintes/eval_ress.h"

#include <algorithm>

#include "domaine/base_xi.h"
#include "domaine/parametres/demi_pension.h"
#include "domaine/parametres/temps.h"

namespace {

// Seen from a place, the side on which the new occupation lies.
struct Cote {
  Integer Pas;  // away from the occupation
  // The count of free places towards the occupation, which is the one it shortens.
  std::uint8_t Alentours::*Trou;
  bool Alentours::*Cours;
  bool Alentours::*CoursOppose;
};

// Walks from the edge of the occupation to the end of the day. A course sets distances by plain
// steps, even over closed places, whereas an unavailability deducts its length from distances
// already there. Courses therefore have to come first for the closed places between to be left
// out.
void PropagerOccupation(std::span<Alentours> journee, Integer bord, Integer longueur, Occupation occupation,
                        Cote cote) {
  bool memeTrou = true, plusProche = true;
  std::uint8_t distance = 0;
  for (Integer h = bord + cote.Pas; h >= 0 && h < std::ssize(journee); h += cote.Pas, ++distance) {
    Alentours& place = journee[h];
    // A count of zero marks the edge of another stretch: from there on, the occupation changes no
    // count.
    memeTrou = memeTrou && place.*cote.Trou != 0;
    if (memeTrou) place.*cote.Trou = distance;
    // Past a course on the opposite side, places have a nearer course than the new one, so their
    // distance stays.
    plusProche = plusProche && !(place.*cote.CoursOppose);
    if (occupation == Occupation::Cousin) {
      place.*cote.Cours = true;
      if (plusProche) place.DistCours = distance;
    } else if (plusProche) {
      place.DistCours = static_cast<std::uint8_t>(std::max(0, place.DistCours - longueur));
    }
  }
}

}  // namespace

std::vector<Alentours> JourneeLibre(const TBaseXiCX& base) {
  const TypeParametresDemiPension& repas = *base.DemiPension;
  const Cardinal parJour = base.ParametresTemps->PlacesParJour;
  std::vector<Alentours> journee(parJour);
  Cardinal debut = 0;
  // Without lunch the second cut is 0, which the clamp raises to the previous cut, giving an empty
  // stretch. With 10 places and a half-day at 4, the stretches are 0 to 3 and 4 to 9, and place 1
  // has 1 free before it and 2 after.
  for (const Cardinal coupure :
       {repas.Activation ? repas.Debut : repas.PlaceDemiJournee, repas.Activation ? repas.Fin : 0, parJour}) {
    const Cardinal fin = std::clamp(coupure, debut, parJour);
    for (Cardinal h = debut; h < fin; ++h) {
      journee[h] = {.TrouAvant = static_cast<std::uint8_t>(h - debut),
                    .TrouApres = static_cast<std::uint8_t>(fin - 1 - h)};
    }
    debut = fin;
  }
  return journee;
}

void AjouterOccupation(std::span<Alentours> journee, Integer premier, Integer dernier, Occupation occupation) {
  const Integer longueur = dernier - premier + 1;
  PropagerOccupation(journee, premier, longueur, occupation,
                     {-1, &Alentours::TrouApres, &Alentours::CoursApres, &Alentours::CoursAvant});
  for (Alentours& place : journee.subspan(premier, longueur)) {
    place.TrouAvant = place.TrouApres = 0;
    if (occupation == Occupation::Cousin) place.CoursAvant = place.CoursApres = true;
  }
  PropagerOccupation(journee, dernier, longueur, occupation,
                     {1, &Alentours::TrouAvant, &Alentours::CoursAvant, &Alentours::CoursApres});
}

TEvalRess::TEvalRess(const TBaseXiCX& base, TypeGenreRessource genre)
    : FGenreRessource(genre),
      FParJour(base.ParametresTemps->PlacesParJour),
      FParSemaine(base.ParametresTemps->PlacesParSemaine) {
  const std::vector<Alentours> libre = JourneeLibre(base);
  while (FTable.size() < FParSemaine * TypeDomaine::kDerniereSemaine)
    FTable.insert(FTable.end(), libre.begin(), libre.end());
}

void TEvalRess::Occuper(Cardinal premiere, Cardinal derniere, TypeDomaine domaine, Occupation occupation) {
  // One day for each turn: with 10 places a day, 8 to 12 becomes 8 to 9, then 0 to 2 of the next
  // day.
  while (premiere <= derniere && premiere < FParSemaine) {
    const Cardinal debutDuJour = premiere - premiere % FParJour;
    const auto dernier = static_cast<Integer>(std::min(derniere - debutDuJour, FParJour - 1));
    for (const Cardinal semaine : domaine) {
      AjouterOccupation({&FTable[(semaine - 1) * FParSemaine + debutDuJour], FParJour},
                        static_cast<Integer>(premiere - debutDuJour), dernier, occupation);
    }
    premiere = debutDuJour + FParJour;
  }
}

Integer TEvalRess::ValeurDeLaPlace(Cardinal place, Cardinal semaine, Cardinal duree,
                                   const TypePonderationsCalculateur& poids) const {
  // Weeks count from 1: with 50 places a week, place 7 of week 2 is entry 57. The duration must be
  // at least 1, as the last place is found by subtracting one; an index beyond the table throws.
  const std::size_t debut = std::size_t{semaine - 1} * FParSemaine + place;
  return ::ValeurDeLaPlace(FTable.at(debut), FTable.at(debut + duree - 1), static_cast<Integer>(place % FParJour),
                           static_cast<Integer>(duree), FGenreRessource, poids);
}
