#pragma once

#include <vector>

#include "domaine/base_xi.h"
#include "types/semaines/domaine.h"

// A course that holds a room, from its first place to the one before `Fin`.
struct OccupantDeSalle {
  Cardinal Cours, Relation;
  Cardinal Debut, Fin;
  TypeDomaine Semaines;
};

struct ChoixDeSalle {
  Cardinal Salle = 0;
  TypeDomaine Semaines;
  std::vector<OccupantDeSalle>
      Genants;  // they begin there before the course ends; each with the weeks in which it does
};

// The room that is free when a placed course begins, in the longest run of the first of these weeks. Among equals, the
// one that spares gaps and moves, then the earlier one. Room 0 when none is free in the first week.
ChoixDeSalle ChoisirSalle(const TBaseXiCX& base, Cardinal cours, const TCardinalDynArray& salles, TypeDomaine semaines);
