#pragma once

#include "domaine/cours/cours.h"
#include "domaine/ressources/ressource.h"

// A resource takes part in a course during some weeks. Several articles may join the same two.
struct TypeRelationCours {
  Cardinal Ident = 0, NumeroRessource = 0, NumeroCours = 0;
  TypeGenreRessource Genre = TypeGenreRessource::Professeur;  // that of the resource, for the indexes
  TypePersistance Persistance = epBase;
  TypeDomaine DomaineRelation;
};
static_assert(sizeof(TypeRelationCours) == 24, "a school has two millions of them");

class TXiRelationCours : public TXiCX<TypeRelationCours> {
 public:
  explicit TXiRelationCours(TBaseXiCX& base);

  // The articles of a course, by genre then resource; those of a resource, by course. The first two copy nothing: they
  // hold until the table changes.
  PlageArticles RelationsDuCours(Cardinal cours) const { return FIndexParCoursGenreEtRessource.Egaux(cours); }
  PlageArticles RelationsDeRessource(Cardinal ressource) const { return FIndexParRessourceEtCours.Egaux(ressource); }
  TCardinalDynArray NumerosArticlesDeCoursNumero(Cardinal cours) const {
    return FIndexParCoursGenreEtRessource.Lister(cours);
  }
  TCardinalDynArray NumerosArticlesDeRessourceNumero(Cardinal ressource) const {
    return FIndexParRessourceEtCours.Lister(ressource);
  }
  TCardinalDynArray NumerosArticlesDeCoursEtGenre(Cardinal cours, TypeGenreRessource genre) const {
    return FIndexParCoursGenreEtRessource.Lister(cours, genre);
  }
  TCardinalDynArray NumerosArticlesDeCoursEtRessource(Cardinal cours, Cardinal ressource) const {
    return FIndexParRessourceEtCours.Lister(ressource, cours);
  }
  Cardinal NombreRelationsDuCours(Cardinal cours) const { return FIndexParCoursGenreEtRessource.Compter(cours); }

  // Those that have a week in common with the domain, in the same order.
  TCardinalDynArray ListeRelationsDuCours(Cardinal cours, const TypeListeGenreRessource& genres,
                                          TypeDomaine domaine) const;
  TCardinalDynArray ListeRelationsDeRessource(Cardinal ressource, TypeDomaine domaine = TypeDomaine::Complet()) const;

  // Courses that are not fathers, whatever the weeks, ascending; one that is linked twice stands there twice.
  TCardinalDynArray ListeCoursDeRessource(Cardinal ressource) const;

  IndexMultiple<&R::NumeroRessource, &R::NumeroCours> FIndexParRessourceEtCours{*this};
  IndexMultiple<&R::NumeroCours, &R::Genre, &R::NumeroRessource> FIndexParCoursGenreEtRessource{*this};

 protected:
  void RecopierChamps(R& relation) const override;
  std::string_view RefusEcriture(const R& relation) const override;
};
