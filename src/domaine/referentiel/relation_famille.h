#pragma once

#include "domaine/referentiel/famille.h"

// An element, in the table of its kind, belongs to a sub-family.
struct TypeRelationFamille {
  Cardinal Ident = 0, NumeroElement = 0;
  TypeGenreFamilles GenreFamille = GF_Matieres;
  Cardinal NumeroFamille = 0, NumeroSousFamille = 0;
};

class TXiRelationFamille : public TXiCX<TypeRelationFamille> {
 public:
  explicit TXiRelationFamille(TBaseXiCX& base);

  Cardinal NumeroArticleDElementFamilleGenreEtSousFamille(Cardinal element, Cardinal famille, TypeGenreFamilles genre,
                                                          Cardinal sousFamille) const {
    return Trouver(2, element, famille, genre, sousFamille);
  }
  Cardinal NumeroArticleDeSousFamilleEtDElementNumeroEtGenre(Cardinal famille, Cardinal sousFamille, Cardinal element,
                                                             TypeGenreFamilles genre) const {
    return NumeroArticleDElementFamilleGenreEtSousFamille(element, famille, genre, sousFamille);
  }
  TCardinalDynArray NumerosArticlesDeFamilleNumero(Cardinal famille) const { return Lister(5, famille); }
  TCardinalDynArray NumerosArticlesDeSousFamilleNumero(Cardinal n) const { return Filtrer(&R::NumeroSousFamille, n); }
  TCardinalDynArray NumerosArticlesDeFamilleNumeroDuGenre(Cardinal famille, TypeGenreFamilles genre) const {
    return Lister(4, famille, genre);
  }
  TCardinalDynArray NumerosArticlesDElementNumeroEtGenre(Cardinal element, TypeGenreFamilles genre) const {
    return Lister(6, element, genre);
  }
  TCardinalDynArray NumerosArticlesDeFamilleEtDElementNumeroEtGenre(Cardinal famille, Cardinal element,
                                                                    TypeGenreFamilles genre) const {
    return Lister(4, famille, genre, element);
  }
  // Each once, in the order in which the element joined them.
  TCardinalDynArray NumerosSousFamillesDElementNumeroEtGenre(Cardinal element, TypeGenreFamilles genre) const;
  TCardinalDynArray NumerosSousFamillesDeFamilleDElementNumeroEtGenre(Cardinal famille, Cardinal element,
                                                                      TypeGenreFamilles genre) const {
    return Extraire(&R::NumeroSousFamille, 4, famille, genre, element);
  }

 protected:
  void ApresLecture(R& relation, ContexteLecture& contexte) const override;
};
