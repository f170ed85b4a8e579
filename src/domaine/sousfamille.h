/*
 * Declares sub-families and the two searches that start from their family.
 */
#pragma once

#include "domaine/table.h"

struct TypeSousFamille {
  Cardinal Ident = 0, NumeroFamille = 0;
  std::string Nom;
};

class TXiSousFamille : public TXiCX<TypeSousFamille> {
 public:
  explicit TXiSousFamille(TBaseXiCX& base);

  // Index 2 takes the family first, so it also serves the list below, which gives the family
  // alone.
  Cardinal NumeroArticleDeFamilleEtNom(Cardinal famille, std::string_view nom) const {
    return Trouver(2, famille, nom);
  }
  TCardinalDynArray NumerosArticlesDeFamilleNumero(Cardinal famille) const { return Lister(2, famille); }  // by name
};
