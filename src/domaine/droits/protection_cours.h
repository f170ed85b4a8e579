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

  Cardinal NumeroArticleDeCoursGenreEtNomAdministre(Cardinal cours, const TypeAdministre& administre) const {
    return Trouver(2, cours, administre.Genre, administre.NumeroAdministre);
  }
  TCardinalDynArray NumerosArticlesDeCoursNumero(Cardinal cours) const { return Lister(3, cours); }
  TCardinalDynArray NumerosArticlesDeAdministre(const TypeAdministre& administre) const {
    return Lister(4, administre.Genre, administre.NumeroAdministre);
  }
  TCardinalDynArray NumerosArticlesDAdministreAdministreNumeroEtGenre(Cardinal numero,
                                                                      TypeGenreAdministre genre) const {
    return NumerosArticlesDeAdministre({genre, numero});
  }
};
