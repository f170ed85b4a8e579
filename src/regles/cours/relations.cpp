/*
 * Finds and counts the links between courses and resources. A link is addressed either by its
 * number or by course, resource and rank, and the first functions convert between the two so that
 * a link can be carried over to another course. The attendance tests then intersect the weeks of a
 * link with the requested ones and, depending on the state of the course, with its own. The counts
 * go through RessourcesDuCours with Liens::Separes, which yields one visit for each relation.
 */
#include "regles/cours/relations.h"

#include <algorithm>

#include "domaine/base_xi.h"
#include "domaine/cours/relation_cours.h"
#include "domaine/ressources/relation_ressources.h"
#include "regles/cours/proprietes.h"
#include "regles/numeros.h"

using enum TypeGenreRessource;

Cardinal NumeroRelationCoursDeRessourceEtCours(const TBaseXiCX& base, Cardinal ressource, Cardinal cours,
                                               Cardinal rang) {
  const TCardinalDynArray relations = base.RelationCours.NumerosArticlesDeCoursEtRessource(cours, ressource);
  // Rank 0 has to be refused before the subtraction, which would wrap around. With relations 14,
  // 20 and 33, rank 2 gives 20, and rank 4 gives 0.
  return rang >= 1 && rang <= relations.size() ? relations[rang - 1] : 0;
}

Cardinal RangRelationCours(const TBaseXiCX& base, Cardinal relation) {
  const TypeRelationCours* article = base.RelationCours.TryGet(relation);
  if (!article) return 0;
  // The rank is the number of relations of the same pair numbered up to this one: among 14, 20 and
  // 33, relation 20 has rank 2. This is the inverse of the lookup by rank as long as that list is
  // ascending.
  return static_cast<Cardinal>(std::ranges::count_if(
      base.RelationCours.NumerosArticlesDeCoursEtRessource(article->NumeroCours, article->NumeroRessource),
      [&](Cardinal autre) { return autre <= relation; }));
}

Cardinal NumeroRelationHomologue(const TBaseXiCX& base, Cardinal relation, Cardinal cours) {
  const TypeRelationCours* article = base.RelationCours.TryGet(relation);
  if (!article) return 0;
  // Gives 0 when the other course has fewer relations with the resource than this rank.
  return NumeroRelationCoursDeRessourceEtCours(base, article->NumeroRessource, cours,
                                               RangRelationCours(base, relation));
}

bool RessourceAssisteAuCoursSurDomaine(const TBaseXiCX& base, Cardinal ressource, Cardinal cours, TypeDomaine domaine,
                                       bool avecEtat) {
  const TypeCours* article = base.Cours.TryGet(cours);
  const TypeRelationCours* relation =
      base.RelationCours.TryGet(NumeroRelationCoursDeRessourceEtCours(base, ressource, cours));
  // With no rank passed, only relation 1 is looked at; weeks held by later relations do not count
  // here.
  if (!article || !relation) return false;
  // A fixed course is limited to its own weeks whatever `avecEtat` says; the flag matters only for
  // a mobile course that is placed.
  if (!article->CoursMobile || (avecEtat && article->EstPlace())) domaine &= article->DomaineCours;
  return !(relation->DomaineRelation & domaine).EstVide();
}

bool CoursARessourceSurDomaine(const TBaseXiCX& base, Cardinal ressource, Cardinal cours, TypeDomaine domaine,
                               bool avecEtat) {
  const TypeRessource* article = base.Ressource.TryGet(ressource);
  return article && article->Genre != Groupe &&
         RessourceAssisteAuCoursSurDomaine(base, ressource, cours, domaine, avecEtat);
}

bool RessourceDuCoursSurDomaine(const TBaseXiCX& base, Cardinal ressource, Cardinal cours, TypeDomaine domaine) {
  // All three sets must share at least one week; it is not enough that they overlap two by two.
  return !(DomaineDesRelations(base, ressource, cours) & domaine & DomaineEffectifCoursNumero(base, cours)).EstVide();
}

Cardinal NombreClassesEtPartiesDuCours(const TBaseXiCX& base, Cardinal cours) {
  return static_cast<Cardinal>(RessourcesDuCours(base, cours, {Classe, TD, Option}, {}, Liens::Separes).size());
}

Cardinal NombreRessourcesHorsGroupesDuCours(const TBaseXiCX& base, Cardinal cours) {
  const TypeCours* article = base.Cours.TryGet(cours);
  if (!article) return 0;
  // The empty filter sets no limit on the weeks, since a mobile course is not bound to those in
  // DomaineCours.
  const Filtre filtre = article->CoursMobile ? Filtre() : article->DomaineCours;
  return static_cast<Cardinal>(
      RessourcesDuCours(base, cours, {Professeur, Classe, TD, Option, Salle}, filtre, Liens::Separes).size());
}

TypeIntegerParSemaine CompterSemainesDeSalleDansCours(const TBaseXiCX& base, Cardinal salle, Cardinal cours,
                                                      const TCardinalDynArray& relationsIgnorees) {
  TypeIntegerParSemaine compteurs;
  for (const Visite& visite : RessourcesDuCours(base, cours, {Salle}, {}, Liens::Separes)) {
    if (FigureDans(relationsIgnorees, visite.Relation)) continue;
    // A relation counts if it is with the room itself or with a room linked to it as second
    // resource; 0 means that there is no such link.
    if (visite.Ressource != salle &&
        base.RelationRessources.NumeroArticleDeRessource1EtRessource2(salle, visite.Ressource) == 0) {
      continue;
    }
    // Relations add up: two of them covering week 5 leave 2 in the counter of that week.
    for (const Cardinal semaine : visite.Domaine) ++compteurs[semaine];
  }
  return compteurs;
}
