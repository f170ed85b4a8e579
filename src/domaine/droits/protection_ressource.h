/*
 * Records who may work on a protected resource, one row for each resource and holder. A resource
 * is identified by its kind and number together, and so is a holder, which gives the unique index
 * four keys.
 */
#pragma once

#include "domaine/droits/administre.h"
#include "domaine/ressources/genre_ressource.h"
#include "domaine/table.h"

// Who may work on a protected resource.
struct TypeProtectionRessource {
  Cardinal Ident = 0;
  TypeGenreRessource GenreRessource = TypeGenreRessource::Professeur;
  Cardinal NumeroRessource = 0;
  TypeAdministre Administre;
};

class TXiProtectionRessource : public TXiCX<TypeProtectionRessource> {
 public:
  explicit TXiProtectionRessource(TBaseXiCX& base);

  // The kind of resource comes before its number, as in the index; the two kinds, of resource and
  // of holder, are different enums.
  Cardinal NumeroArticleDeRessourceGenreEtNomAdministre(TypeGenreRessource genre, Cardinal ressource,
                                                        const TypeAdministre& administre) const {
    return FIndexParRessourceGenreEtNomAdministre.Trouver(genre, ressource, administre.Genre,
                                                          administre.NumeroAdministre);
  }
  TCardinalDynArray NumerosArticlesDeRessourceNumero(Cardinal ressource) const {
    // No index here starts with the resource number, so the rows are filtered on the field. The
    // kind of resource is not compared.
    return Filtrer(&R::NumeroRessource, ressource);
  }
  TCardinalDynArray NumerosArticlesDeAdministre(const TypeAdministre& administre) const {
    return FIndexParAdministre.Lister(administre.Genre, administre.NumeroAdministre);
  }
  TCardinalDynArray NumerosArticlesDAdministreAdministreNumeroEtGenre(Cardinal numero,
                                                                      TypeGenreAdministre genre) const {
    // Swaps the two parameters into the order of TypeAdministre, then takes the common search.
    return NumerosArticlesDeAdministre({genre, numero});
  }

  IndexUnique<&R::GenreRessource, &R::NumeroRessource, Dans<&R::Administre, &TypeAdministre::Genre>,
              Dans<&R::Administre, &TypeAdministre::NumeroAdministre>>
      FIndexParRessourceGenreEtNomAdministre{*this};
  // Needs the kind as well as the number to find the rows of a resource.
  IndexMultiple<&R::GenreRessource, &R::NumeroRessource> FIndexParGenreEtNumeroRessource{*this};
  IndexMultiple<Dans<&R::Administre, &TypeAdministre::Genre>, Dans<&R::Administre, &TypeAdministre::NumeroAdministre>>
      FIndexParAdministre{*this};
};
