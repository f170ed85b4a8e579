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

  Cardinal NumeroArticleDeRessourceGenreEtNomAdministre(TypeGenreRessource genre, Cardinal ressource,
                                                        const TypeAdministre& administre) const {
    return Trouver(2, genre, ressource, administre.Genre, administre.NumeroAdministre);
  }
  TCardinalDynArray NumerosArticlesDeRessourceNumero(Cardinal ressource) const {
    return ArticlesDeRessource(*this, 3, ressource);
  }
  TCardinalDynArray NumerosArticlesDeAdministre(const TypeAdministre& administre) const {
    return Lister(4, administre.Genre, administre.NumeroAdministre);
  }
  TCardinalDynArray NumerosArticlesDAdministreAdministreNumeroEtGenre(Cardinal numero,
                                                                      TypeGenreAdministre genre) const {
    return NumerosArticlesDeAdministre({genre, numero});
  }
};
