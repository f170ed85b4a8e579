/*
 * Records who may work on a protected course, one row for each pair of course and holder. Searches
 * run from either side, by course or by holder, through indexes that are members of the table.
 */
#pragma once

#include "domaine/droits/administre.h"
#include "domaine/table.h"

// Who may work on a protected course.
struct TypeProtectionCours {
  Cardinal Ident = 0, NumeroCours = 0;
  TypeAdministre Administre;
};

class TXiProtectionCours : public TXiCX<TypeProtectionCours> {
 public:
  explicit TXiProtectionCours(TBaseXiCX& base);

  // Looks for this very holder: a row held by a user's group is not found under the user.
  Cardinal NumeroArticleDeCoursGenreEtNomAdministre(Cardinal cours, const TypeAdministre& administre) const {
    return FIndexParCoursGenreEtNomAdministre.Trouver(cours, administre.Genre, administre.NumeroAdministre);
  }
  TCardinalDynArray NumerosArticlesDeCoursNumero(Cardinal cours) const { return FIndexParCours.Lister(cours); }
  TCardinalDynArray NumerosArticlesDeAdministre(const TypeAdministre& administre) const {
    return FIndexParAdministre.Lister(administre.Genre, administre.NumeroAdministre);
  }
  TCardinalDynArray NumerosArticlesDAdministreAdministreNumeroEtGenre(Cardinal numero,
                                                                      TypeGenreAdministre genre) const {
    // The number comes first in the parameters, but the kind comes first in TypeAdministre.
    return NumerosArticlesDeAdministre({genre, numero});
  }

  // The kind is part of the key because group 4 and user 4 are different holders that may both
  // have a row for one course.
  IndexUnique<&R::NumeroCours, Dans<&R::Administre, &TypeAdministre::Genre>,
              Dans<&R::Administre, &TypeAdministre::NumeroAdministre>>
      FIndexParCoursGenreEtNomAdministre{*this};
  IndexMultiple<&R::NumeroCours> FIndexParCours{*this};
  IndexMultiple<Dans<&R::Administre, &TypeAdministre::Genre>, Dans<&R::Administre, &TypeAdministre::NumeroAdministre>>
      FIndexParAdministre{*this};
};
