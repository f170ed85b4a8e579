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
  PlageArticles RelationsDuCours(Cardinal cours) const { return Egaux(3, cours); }
  PlageArticles RelationsDeRessource(Cardinal ressource) const { return Egaux(2, ressource); }
  TCardinalDynArray NumerosArticlesDeCoursNumero(Cardinal cours) const { return Lister(3, cours); }
  TCardinalDynArray NumerosArticlesDeRessourceNumero(Cardinal ressource) const { return Lister(2, ressource); }
  TCardinalDynArray NumerosArticlesDeCoursEtGenre(Cardinal cours, TypeGenreRessource genre) const {
    return Lister(3, cours, genre);
  }
  TCardinalDynArray NumerosArticlesDeCoursEtRessource(Cardinal cours, Cardinal ressource) const {
    return Lister(2, ressource, cours);
  }
  Cardinal NombreRelationsDuCours(Cardinal cours) const { return Compter(3, cours); }

  // Those that have a week in common with the domain, in the same order.
  TCardinalDynArray ListeRelationsDuCours(Cardinal cours, const TypeListeGenreRessource& genres,
                                          TypeDomaine domaine) const;
  TCardinalDynArray ListeRelationsDeRessource(Cardinal ressource, TypeDomaine domaine = TypeDomaine::Complet()) const;

  // Courses that are not fathers, whatever the weeks, ascending; one that is linked twice stands there twice.
  TCardinalDynArray ListeCoursDeRessource(Cardinal ressource) const;

 protected:
  void ApresLecture(R& relation, ContexteLecture& contexte) const override;
  std::string_view RefusEcriture(const R& relation) const override;
};
