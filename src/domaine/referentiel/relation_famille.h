/*
 * Declares the links that place an element in a sub-family, and the ways to query them. An element
 * is known by its number and its kind together, since each kind names the table in which the
 * number is valid. Most queries go to an index whose leading fields are the values given, so the
 * order of the fields in an index decides which queries it can serve.
 */
#pragma once

#include "domaine/referentiel/famille.h"

// An element, in the table of its kind, belongs to a sub-family.
struct TypeRelationFamille {
  // A bare element number is ambiguous: subject 12 and student 12 are different elements, told
  // apart by GenreFamille.
  Cardinal Ident = 0, NumeroElement = 0;
  TypeGenreFamilles GenreFamille = GF_Matieres;
  // Both are stored, so whoever writes a link must give the family to which the sub-family
  // belongs.
  Cardinal NumeroFamille = 0, NumeroSousFamille = 0;
};

class TXiRelationFamille : public TXiCX<TypeRelationFamille> {
 public:
  explicit TXiRelationFamille(TBaseXiCX& base);

  Cardinal NumeroArticleDElementFamilleGenreEtSousFamille(Cardinal element, Cardinal famille, TypeGenreFamilles genre,
                                                          Cardinal sousFamille) const {
    return FIndexParElementFamilleGenreEtSousFamille.Trouver(element, famille, genre, sousFamille);
  }
  // Same search as above with the arguments in another order. All but the kind are plain numbers,
  // so the compiler does not notice two that are swapped.
  Cardinal NumeroArticleDeSousFamilleEtDElementNumeroEtGenre(Cardinal famille, Cardinal sousFamille, Cardinal element,
                                                             TypeGenreFamilles genre) const {
    return NumeroArticleDElementFamilleGenreEtSousFamille(element, famille, genre, sousFamille);
  }
  TCardinalDynArray NumerosArticlesDeFamilleNumero(Cardinal famille) const {
    // Gives only the first field of the index, and so gets the links of the family for all its
    // sub-families.
    return FIndexParFamilleEtSousFamille.Lister(famille);
  }
  // The sub-family leads no index here, so this filters on the field instead.
  TCardinalDynArray NumerosArticlesDeSousFamilleNumero(Cardinal n) const { return Filtrer(&R::NumeroSousFamille, n); }
  TCardinalDynArray NumerosArticlesDeFamilleNumeroDuGenre(Cardinal famille, TypeGenreFamilles genre) const {
    // Uses the first two of three fields; the element is left open.
    return FIndexParFamilleGenreEtElement.Lister(famille, genre);
  }
  TCardinalDynArray NumerosArticlesDElementNumeroEtGenre(Cardinal element, TypeGenreFamilles genre) const {
    return FIndexParElementEtGenre.Lister(element, genre);
  }
  TCardinalDynArray NumerosArticlesDeFamilleEtDElementNumeroEtGenre(Cardinal famille, Cardinal element,
                                                                    TypeGenreFamilles genre) const {
    // The kind goes before the element, as in the index and unlike in the parameters.
    return FIndexParFamilleGenreEtElement.Lister(famille, genre, element);
  }
  // Each once, in the order in which the element joined them.
  TCardinalDynArray NumerosSousFamillesDElementNumeroEtGenre(Cardinal element, TypeGenreFamilles genre) const;
  TCardinalDynArray NumerosSousFamillesDeFamilleDElementNumeroEtGenre(Cardinal famille, Cardinal element,
                                                                      TypeGenreFamilles genre) const {
    // Returns sub-family numbers, not link numbers. No duplicates are removed here: with family,
    // kind and element fixed, the unique index leaves one link for each sub-family.
    return FIndexParFamilleGenreEtElement.Extraire(&R::NumeroSousFamille, famille, genre, element);
  }

  // An element may be in several sub-families of a family, but only once in each for a given kind.
  IndexUnique<&R::NumeroElement, &R::NumeroFamille, &R::GenreFamille, &R::NumeroSousFamille>
      FIndexParElementFamilleGenreEtSousFamille{*this};
  IndexMultiple<&R::NumeroFamille, &R::NumeroElement> FIndexParFamilleEtElement{*this};
  IndexMultiple<&R::NumeroFamille, &R::GenreFamille, &R::NumeroElement> FIndexParFamilleGenreEtElement{*this};
  IndexMultiple<&R::NumeroFamille, &R::NumeroSousFamille> FIndexParFamilleEtSousFamille{*this};
  IndexMultiple<&R::NumeroElement, &R::GenreFamille> FIndexParElementEtGenre{*this};

 protected:
  // Gives links from bases older than 6.0.99 their kind and their element number.
  void ApresLecture(R& relation, ContexteLecture& contexte) const override;
};
