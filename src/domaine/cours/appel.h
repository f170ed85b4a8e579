#pragma once

#include "domaine/table.h"

// The roll of a course was called in a week.
struct TypeAppel {
  Cardinal Ident = 0, NumeroCours = 0, Semaine = 0;
};

class TXiAppel : public TXiCX<TypeAppel> {
 public:
  explicit TXiAppel(TBaseXiCX& base);

  Cardinal NumeroArticleDeCoursEtSemaine(Cardinal cours, Cardinal semaine) const {
    return FIndexParCoursEtSemaine.Trouver(cours, semaine);
  }
  TCardinalDynArray NumerosArticlesDeCoursNumero(Cardinal cours) const {
    return FIndexParCoursEtSemaine.Lister(cours);
  }  // by week

  IndexUnique<&R::NumeroCours, &R::Semaine> FIndexParCoursEtSemaine{*this};
};
