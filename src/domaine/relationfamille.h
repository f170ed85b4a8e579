/*
 * Links elements to sub-families and searches these links through indexes named by number.
 */
#pragma once

#include "domaine/famille.h"

// An element, in the table of its kind, belongs to a sub-family.
struct TypeRelationFamille {
  Cardinal Ident = 0, NumeroElement = 0;
  TypeGenreFamilles GenreFamille = GF_Matieres;
  Cardinal NumeroFamille = 0, NumeroSousFamille = 0;
};

class TXiRelationFamille : public TXiCX<TypeRelationFamille> {
 public:
  explicit TXiRelationFamille(TBaseXiCX& base);

  // Index 6 starts with the element; the kind is needed too, since equal numbers may exist in
  // different tables.
  TCardinalDynArray NumerosArticlesDElementNumeroEtGenre(Cardinal element, TypeGenreFamilles genre) const {
    return Lister(6, element, genre);
  }
  // The arguments follow the column order of index 4, not that of the parameters.
  TCardinalDynArray NumerosArticlesDeFamilleEtDElementNumeroEtGenre(Cardinal famille, Cardinal element,
                                                                    TypeGenreFamilles genre) const {
    return Lister(4, famille, genre, element);
  }
};
