#pragma once

#include "domaine/table.h"

// A course and the block that holds it, its father.
struct TypeRelationParenteCours {
  Cardinal Ident = 0, NumeroCoursPere = 0, NumeroCoursFils = 0;
};

class TXiRelationParenteCours : public TXiCX<TypeRelationParenteCours> {
 public:
  explicit TXiRelationParenteCours(TBaseXiCX& base);

  Cardinal NumeroArticleDeCoursFilsNumero(Cardinal fils) const { return Trouver(3, fils); }
  TCardinalDynArray NumerosArticlesDeCoursFilsNumero(Cardinal fils) const { return Lister(3, fils); }
  TCardinalDynArray NumerosArticlesDeCoursPereNumero(Cardinal pere) const { return Lister(2, pere); }

  TCardinalDynArray ListeFils(Cardinal pere) const { return Extraire(&R::NumeroCoursFils, 2, pere); }  // ascending
  Integer NombreDeFils(Cardinal pere) const { return static_cast<Integer>(Compter(2, pere)); }
  Cardinal NumeroDuPere(Cardinal fils) const;  // 0 when it has none

  // The weeks that the other sons of the same father take from this one. Throws for a number without course.
  TypeDomaine DomaineCoursDesFreres(Cardinal fils) const;
};
