/*
 * Defines the link between courses and curricula, many to many, and the searches from both ends.
 * Curricula of a course come in two orders, depending on the index they are taken from.
 */
#pragma once

#include "domaine/table.h"

// A course belongs to a curriculum.
struct TypeRelationCoursCursus {
  Cardinal Ident = 0, NumeroCours = 0, NumeroCursus = 0;
};

class TXiRelationCoursCursus : public TXiCX<TypeRelationCoursCursus> {
 public:
  explicit TXiRelationCoursCursus(TBaseXiCX& base);

  Cardinal NumeroArticleDeCoursEtCursus(Cardinal cours, Cardinal cursus) const {
    return FIndexParCoursEtCursus.Trouver(cours, cursus);
  }
  TCardinalDynArray NumerosArticlesDeCoursNumero(Cardinal cours) const { return FIndexParCours.Lister(cours); }
  TCardinalDynArray NumerosArticlesDeCursusNumero(Cardinal cursus) const { return FIndexParCursus.Lister(cursus); }
  TCardinalDynArray NumerosCursusDeCoursNumero(Cardinal cours) const {
    // Comes from the index on the pair, so the order is that of the curriculum numbers.
    return FIndexParCoursEtCursus.Extraire(&R::NumeroCursus, cours);
  }
  TCardinalDynArray NumerosCoursDeCursusNumero(Cardinal cursus) const {
    return FIndexParCursus.Extraire(&R::NumeroCours, cursus);
  }
  // In the order in which they were linked.
  TCardinalDynArray NumerosCursusDuCours(Cardinal cours) const {
    return FIndexParCours.Extraire(&R::NumeroCursus, cours);
  }

  bool LeCursusEstDansTousLesCours(Cardinal cursus, const TCardinalDynArray& cours) const;
  bool LeCursusEstDansAuMoinsUnCours(Cardinal cursus, const TCardinalDynArray& cours) const;

  // Keeps a course from being linked twice to the same curriculum.
  IndexUnique<&R::NumeroCours, &R::NumeroCursus> FIndexParCoursEtCursus{*this};
  // The pair index could also list by course, but this one has no curriculum in its key and so
  // keeps the order of linking.
  IndexMultiple<&R::NumeroCours> FIndexParCours{*this};
  IndexMultiple<&R::NumeroCursus> FIndexParCursus{*this};
};
