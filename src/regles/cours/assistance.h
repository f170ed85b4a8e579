#pragma once

#include <utility>
#include <vector>

#include "domaine/ressources/genre_ressource.h"
#include "types/collections/collection.h"
#include "types/semaines/domaine.h"

class TBaseXiCX;

// Who attends a course, and in which weeks. A group stands for the classes and parts that it holds. Two sessions have
// the same public when the same ones are present: for all weeks of a course that is one pass over their week sets.
class Assistance {
 public:
  Assistance(const TBaseXiCX& base, Cardinal cours, const TypeListeGenreRessource& genres);

  TCardinalDynArray Presents(TypeDomaine domaine) const;  // in some of these weeks, ascending
  // The weeks in which exactly these are present, given in ascending order.
  TypeDomaine SemainesDe(const TCardinalDynArray& presents) const;

 private:
  void Ajouter(Cardinal ressource, TypeDomaine domaine);

  std::vector<std::pair<Cardinal, TypeDomaine>> FPresences;  // by number
};
