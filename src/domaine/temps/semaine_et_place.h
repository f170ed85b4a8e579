#pragma once

#include <algorithm>
#include <compare>

#include "domaine/parametres/libelle_heure.h"
#include "domaine/parametres/temps.h"

// A place of the weekly grid in one week of the school year. Earlier ones are less.
struct TypeSemaineEtPlace {
  Cardinal Semaine = 1;  // 1 to 52
  Cardinal Place = 0;
  auto operator<=>(const TypeSemaineEtPlace&) const = default;
};

// From one place to another, both included; nothing when the end is before the start.
struct TypeIntervalSemaineEtPlace {
  TypeSemaineEtPlace Du, Au;

  bool operator==(const TypeIntervalSemaineEtPlace&) const = default;
  bool Contient(const TypeIntervalSemaineEtPlace& autre) const { return Du <= autre.Du && autre.Au <= Au; }
  bool Chevauche(const TypeIntervalSemaineEtPlace& autre) const { return Du <= autre.Au && Au >= autre.Du; }
};

// Moves such places and knows their dates: both follow from the time grid and the hour labels of the base.
class TFactoryTypeSemaineEtPlace {
 public:
  TFactoryTypeSemaineEtPlace(const TParametresTemps& temps, const TParametresLibelleHeure& libelles)
      : FParametresTemps(temps), FParametreLibelleHeure(libelles) {}

  // So many places later or earlier, through the weeks; the caller stays within the year.
  TypeSemaineEtPlace Avancer(TypeSemaineEtPlace position, Cardinal places = 1) const;
  TypeSemaineEtPlace Reculer(TypeSemaineEtPlace position, Cardinal places = 1) const;
  bool EstDernierePlace(const TypeSemaineEtPlace& position) const;  // of the year
  // One begins right after the other.
  bool SontContigus(const TypeIntervalSemaineEtPlace& a, const TypeIntervalSemaineEtPlace& b) const;
  static TypeIntervalSemaineEtPlace GetIntersectionIntervals(const TypeIntervalSemaineEtPlace& a,
                                                             const TypeIntervalSemaineEtPlace& b) {
    return {std::max(a.Du, b.Du), std::min(a.Au, b.Au)};
  }

  // The first place after the days that have begun before that moment: at midnight that of the day itself, later that
  // of the next day. Moments outside the year take its nearest week.
  TypeSemaineEtPlace GetSemaineEtPlace(TDateTime date) const;
  TypeIntervalSemaineEtPlace GetIntervalSemaineEtPlace(TDateTime du, TDateTime au) const {
    return {GetSemaineEtPlace(du), GetSemaineEtPlace(au)};
  }
  // When that place begins or ends.
  TDateTime EnDateTime(const TypeSemaineEtPlace& position, TypePositionPlage bord) const;

 private:
  const TParametresTemps& FParametresTemps;
  const TParametresLibelleHeure& FParametreLibelleHeure;
};
