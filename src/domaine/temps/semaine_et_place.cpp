/*
 * Does arithmetic on places of the school year and converts them to and from dates. Moves carry
 * over from one week to the next by the number of places in a week. Conversions count in working
 * days, since days off have no places, and the hours come from the labels of the base. The
 * parameters are read at each call, so a change of the grid takes effect at once.
 */
#include "domaine/temps/semaine_et_place.h"

#include <algorithm>

#include "domaine/parametres/heure_minutes.h"

TypeSemaineEtPlace TFactoryTypeSemaineEtPlace::Avancer(TypeSemaineEtPlace position, Cardinal places) const {
  // With 40 places a week, 5 places after place 38 make 43: the next week, place 3.
  const Cardinal parSemaine = FParametresTemps->PlacesParSemaine, place = position.Place + places;
  return {position.Semaine + place / parSemaine, place % parSemaine};
}

TypeSemaineEtPlace TFactoryTypeSemaineEtPlace::Reculer(TypeSemaineEtPlace position, Cardinal places) const {
  const Cardinal parSemaine = FParametresTemps->PlacesParSemaine;
  // Weeks to go back, rounded up. The test comes first because the subtraction is unsigned. With
  // 40 places a week, 5 back from place 2 gives (5 - 2 + 39) / 40 = 1 week, and place 2 + 40 - 5 =
  // 37.
  const Cardinal semaines = places <= position.Place ? 0 : (places - position.Place + parSemaine - 1) / parSemaine;
  return {position.Semaine - semaines, position.Place + semaines * parSemaine - places};
}

bool TFactoryTypeSemaineEtPlace::EstDernierePlace(const TypeSemaineEtPlace& position) const {
  return position == TypeSemaineEtPlace{TypeDomaine::kDerniereSemaine, FParametresTemps->PlacesParSemaineMoins1()};
}

bool TFactoryTypeSemaineEtPlace::SontContigus(const TypeIntervalSemaineEtPlace& a,
                                              const TypeIntervalSemaineEtPlace& b) const {
  const auto suit = [this](const TypeSemaineEtPlace& fin, const TypeSemaineEtPlace& debut) {
    // The last place of the year has no successor; Avancer would step into a week beyond it.
    return !EstDernierePlace(fin) && Avancer(fin) == debut;
  };
  return suit(a.Au, b.Du) || suit(b.Au, a.Du);
}

TypeSemaineEtPlace TFactoryTypeSemaineEtPlace::GetSemaineEtPlace(TDateTime date) const {
  const double jours = date - FParametresTemps->PremiereDate;
  // Limited while still a double, so that a far date cannot overflow the int; dates before the
  // second week, even before the year, give 0.
  const int semaine = jours >= 7 ? static_cast<int>(std::min(jours / 7, TypeDomaine::kDerniereSemaine - 1.0)) : 0;
  Cardinal joursCommences = 0;
  // Day 1 is PremiereDate itself. With Monday to Saturday worked and 10 places a day, 2.0 days
  // after it two days have begun, which gives place 20; at 2.5 days it is place 30.
  for (TypeJourCX jour = 1; jour <= 7 && 7 * semaine + jour - 1 < jours; ++jour) {
    joursCommences += FParametresTemps->JoursOuvres.EstUnJourOuvre(jour);
  }
  return {static_cast<Cardinal>(semaine) + 1, joursCommences * FParametresTemps->PlacesParJour};
}

TDateTime TFactoryTypeSemaineEtPlace::EnDateTime(const TypeSemaineEtPlace& position, TypePositionPlage bord) const {
  const Cardinal parJour = FParametresTemps->PlacesParJour;
  // The quotient is a grid column, which has to be turned into a day because columns skip days
  // off.
  const TypeJourCX jour =
      FParametresTemps->JoursOuvres.IJourDansLaGrilleEnIJourCX(static_cast<int>(position.Place / parJour));
  const std::string& heure = FParametreLibelleHeure->Heure(bord, position.Place % parJour).StrHeure;
  // The time is read from the label's text; one that cannot be read counts as a default
  // TypeHeureMinutes.
  const int minutes = LireLibelleHeure(heure).value_or(TypeHeureMinutes()).EnMinutes();
  const TDateTime lundi =
      TMethodesCalendrier::DebutDeSemaine(static_cast<int>(position.Semaine), FParametresTemps->PremiereDate);
  // Dates count in days, so minutes are divided by the 1440 of a day: 8h30 is 510 / 1440.
  return lundi + (jour - 1) + minutes / 1440.0;
}
