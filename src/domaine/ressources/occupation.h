#pragma once

#include <vector>

#include "domaine/parametres/temps.h"
#include "types/collections/long_set.h"

// One bit for each place of the week: see TMethodesBitSet.
using TypeOccupation = std::vector<BitSet>;

inline TypeOccupation CreerOccupation(const TypeParametresTemps& grille) {
  return TypeOccupation(grille.BitsetsParSemaine());
}
