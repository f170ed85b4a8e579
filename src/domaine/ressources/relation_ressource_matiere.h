#pragma once

#include "domaine/ressources/genre_ressource.h"
#include "domaine/table.h"

struct TypeRelationRessourceMatiere {
  Cardinal Ident = 0;
  TypeGenreRessource GenreRessource = TypeGenreRessource::Professeur;
  Cardinal NumeroRessource = 0, NumeroMatiere = 0;
  Cardinal NumeroMatierePerso = 0;  // shown in place of the subject, 0 for none
};

// The subjects of resources.
class TXiRelationRessourceMatiere : public TXiCX<TypeRelationRessourceMatiere> {
 public:
  explicit TXiRelationRessourceMatiere(TBaseXiCX& base);

  Cardinal NumeroArticleDeGenreRessourceEtMatiere(TypeGenreRessource genre, Cardinal ressource,
                                                  Cardinal matiere) const {
    return Trouver(2, genre, ressource, matiere);
  }
  TCardinalDynArray NumerosArticlesDeMatiereNumero(Cardinal matiere) const { return Lister(3, matiere); }
  TCardinalDynArray NumerosArticlesDeMatierePersoNumero(Cardinal matiere) const { return Lister(5, matiere); }
  // In the order of the articles, not of the subjects.
  TCardinalDynArray NumerosArticlesDeRessourceNumero(Cardinal ressource) const {
    return ArticlesDeRessource(*this, 2, ressource);
  }
  TCardinalDynArray NumerosMatieresDeRessourceNumero(Cardinal ressource) const;
};
