#pragma once

#include <vector>

#include "regles/ressources/semaines_par_place.h"
#include "types/collections/collection.h"

// When each room of a base is taken. To read it takes some milliseconds; it then answers for any weeks, as long as the
// base stays as it is.
class OccupationSalles {
 public:
  explicit OccupationSalles(const TBaseXiCX& base);

  bool EstAJour() const { return FRevision == Revision(); }

  // For each place of the week the rooms, among these and in their order, where a course of that many places could
  // begin in all of the weeks. Where it would pass the end of the day, no room is to blame: all stand there. Nothing
  // for no week, no place, or more than a day has.
  std::vector<TCardinalDynArray> SallesLibresParPlace(const TCardinalDynArray& salles, Cardinal duree,
                                                      TypeDomaine domaine) const;

 private:
  struct Salle {
    SemainesParPlace Prises;
    Cardinal Groupe = 0;  // to which it belongs, or which it is
  };
  std::uint64_t Revision() const;

  const TBaseXiCX& FBase;
  const std::uint64_t FRevision;
  std::vector<Salle> FSalles;  // by number; 0 is always free
};
