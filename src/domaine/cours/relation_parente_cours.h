#pragma once

#include "domaine/table.h"

// A course and the block that holds it, its father.
struct TypeRelationParenteCours {
  Cardinal Ident = 0, NumeroCoursPere = 0, NumeroCoursFils = 0;
};

class TXiRelationParenteCours : public TXiCX<TypeRelationParenteCours> {
 public:
  explicit TXiRelationParenteCours(TBaseXiCX& base);

  Cardinal NumeroArticleDeCoursFilsNumero(Cardinal fils) const { return FIndexParCoursFils.Trouver(fils); }
  TCardinalDynArray NumerosArticlesDeCoursFilsNumero(Cardinal fils) const { return FIndexParCoursFils.Lister(fils); }
  TCardinalDynArray NumerosArticlesDeCoursPereNumero(Cardinal pere) const {
    return FIndexParCoursPereEtCoursFils.Lister(pere);
  }

  TCardinalDynArray ListeFils(Cardinal pere) const {
    return FIndexParCoursPereEtCoursFils.Extraire(&R::NumeroCoursFils, pere);
  }  // ascending
  Integer NombreDeFils(Cardinal pere) const {
    return static_cast<Integer>(FIndexParCoursPereEtCoursFils.Compter(pere));
  }
  Cardinal NumeroDuPere(Cardinal fils) const;  // 0 when it has none

  // The weeks that the other sons of the same father take from this one. Throws for a number without course.
  TypeDomaine DomaineCoursDesFreres(Cardinal fils) const;

  IndexMultiple<&R::NumeroCoursPere, &R::NumeroCoursFils> FIndexParCoursPereEtCoursFils{*this};
  IndexUnique<&R::NumeroCoursFils> FIndexParCoursFils{*this};
};
