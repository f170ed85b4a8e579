/*
 * Links a resource, together with its kind, to a subject and if need be to another subject shown
 * in its place. The indexes start with the kind, the subject or the replacement subject, so these
 * searches are direct. A search by resource alone filters on the field instead.
 */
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

  // The kind is part of the key, so the right resource and subject with another kind find nothing.
  Cardinal NumeroArticleDeGenreRessourceEtMatiere(TypeGenreRessource genre, Cardinal ressource,
                                                  Cardinal matiere) const {
    return FIndexParGenreRessourceEtMatiere.Trouver(genre, ressource, matiere);
  }
  TCardinalDynArray NumerosArticlesDeMatiereNumero(Cardinal matiere) const {
    return FIndexParMatiereGenreEtRessource.Lister(matiere);
  }
  TCardinalDynArray NumerosArticlesDeMatierePersoNumero(Cardinal matiere) const {
    return FIndexParMatierePersoGenreEtRessource.Lister(matiere);
  }
  // In the order of the articles, not of the subjects.
  TCardinalDynArray NumerosArticlesDeRessourceNumero(Cardinal ressource) const {
    // No index has the resource as its first field, and the kind isn't known here, so none of them
    // can be used.
    return Filtrer(&R::NumeroRessource, ressource);
  }
  TCardinalDynArray NumerosMatieresDeRessourceNumero(Cardinal ressource) const;

  // A resource has a subject once for a given kind.
  IndexUnique<&R::GenreRessource, &R::NumeroRessource, &R::NumeroMatiere> FIndexParGenreRessourceEtMatiere{*this};
  IndexMultiple<&R::NumeroMatiere, &R::GenreRessource, &R::NumeroRessource> FIndexParMatiereGenreEtRessource{*this};
  IndexMultiple<&R::GenreRessource, &R::NumeroMatiere> FIndexParGenreEtMatiere{*this};
  // Not unique, since many articles may show the same replacement subject.
  IndexMultiple<&R::NumeroMatierePerso, &R::GenreRessource, &R::NumeroRessource> FIndexParMatierePersoGenreEtRessource{
      *this};
};
