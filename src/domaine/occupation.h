#pragma once

#include <vector>

#include "domaine/parametrestemps.h"
#include "types/longset.h"

// One bit for each place of the week: see TMethodesBitSet.
using TypeOccupation = std::vector<BitSet>;

inline TypeOccupation CreerOccupation(const TypeParametresTemps& grille) {
  return TypeOccupation(grille.BitsetsParSemaine());
}
