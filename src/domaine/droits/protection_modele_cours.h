/*
 * Records who may use a protected course model, one row for each pair of model and holder. Callers
 * can list the rows of a model or of a holder, or ask whether one holder has a given model.
 */
#pragma once

#include "domaine/droits/administre.h"
#include "domaine/table.h"

// Who may use a protected course model.
struct TypeProtectionModeleCours {
  Cardinal Ident = 0, NumeroModeleCours = 0;
  TypeAdministre Administre;
};

class TXiProtectionModeleCours : public TXiCX<TypeProtectionModeleCours> {
 public:
  explicit TXiProtectionModeleCours(TBaseXiCX& base);

  Cardinal NumeroArticleDeModeleCoursGenreEtNomAdministre(Cardinal modele, const TypeAdministre& administre) const {
    return FIndexParModeleCoursGenreEtNomAdministre.Trouver(modele, administre.Genre, administre.NumeroAdministre);
  }
  TCardinalDynArray NumerosArticlesDeModeleCoursNumero(Cardinal modele) const {
    return FIndexParModeleCours.Lister(modele);
  }
  TCardinalDynArray NumerosArticlesDAdministreAdministreNumeroEtGenre(Cardinal numero,
                                                                      TypeGenreAdministre genre) const {
    // The index has the kind as its first key, so the parameters change places here.
    return FIndexParAdministre.Lister(genre, numero);
  }
  // A user may hold it himself, or through his group.
  bool LeModeleALAdministreNumeroEtGenre(Cardinal modele, Cardinal numero, TypeGenreAdministre genre) const {
    // Only the exact pair is looked up: asking for user 12 does not find a row held by his group
    // 3. That takes another call, with 3 and Grp.
    return NumeroArticleDeModeleCoursGenreEtNomAdministre(modele, {genre, numero}) != 0;
  }

  // A holder can have one row at most for a model.
  IndexUnique<&R::NumeroModeleCours, Dans<&R::Administre, &TypeAdministre::Genre>,
              Dans<&R::Administre, &TypeAdministre::NumeroAdministre>>
      FIndexParModeleCoursGenreEtNomAdministre{*this};
  IndexMultiple<&R::NumeroModeleCours> FIndexParModeleCours{*this};
  IndexMultiple<Dans<&R::Administre, &TypeAdministre::Genre>, Dans<&R::Administre, &TypeAdministre::NumeroAdministre>>
      FIndexParAdministre{*this};
};
