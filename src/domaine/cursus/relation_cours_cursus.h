#pragma once

#include "domaine/table.h"

// A course belongs to a curriculum.
struct TypeRelationCoursCursus {
  Cardinal Ident = 0, NumeroCours = 0, NumeroCursus = 0;
};

class TXiRelationCoursCursus : public TXiCX<TypeRelationCoursCursus> {
 public:
  explicit TXiRelationCoursCursus(TBaseXiCX& base);

  Cardinal NumeroArticleDeCoursEtCursus(Cardinal cours, Cardinal cursus) const { return Trouver(2, cours, cursus); }
  TCardinalDynArray NumerosArticlesDeCoursNumero(Cardinal cours) const { return Lister(3, cours); }
  TCardinalDynArray NumerosArticlesDeCursusNumero(Cardinal cursus) const { return Lister(4, cursus); }
  TCardinalDynArray NumerosCursusDeCoursNumero(Cardinal cours) const { return Extraire(&R::NumeroCursus, 2, cours); }
  TCardinalDynArray NumerosCoursDeCursusNumero(Cardinal cursus) const { return Extraire(&R::NumeroCours, 4, cursus); }
  // In the order in which they were linked.
  TCardinalDynArray NumerosCursusDuCours(Cardinal cours) const { return Extraire(&R::NumeroCursus, 3, cours); }

  bool LeCursusEstDansTousLesCours(Cardinal cursus, const TCardinalDynArray& cours) const;
  bool LeCursusEstDansAuMoinsUnCours(Cardinal cursus, const TCardinalDynArray& cours) const;
};
