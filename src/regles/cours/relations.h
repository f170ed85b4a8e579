#pragma once

#include "regles/cours/cours.h"
#include "types/semaines/valeurs_par_semaine.h"

// The articles that join one course and one resource. There may be several, as rooms of one group: they have ranks
// from 1, by number. All of them: base.RelationCours.NumerosArticlesDeCoursEtRessource.

Cardinal NumeroRelationCoursDeRessourceEtCours(const TBaseXiCX& base, Cardinal ressource, Cardinal cours,
                                               Cardinal rang = 1);
Cardinal RangRelationCours(const TBaseXiCX& base, Cardinal relation);
// The relation of another course that has the same resource and the same rank.
Cardinal NumeroRelationHomologue(const TBaseXiCX& base, Cardinal relation, Cardinal cours);

// By the first relation. A mobile course counts in all the weeks of that relation, unless it is placed and `avecEtat`.
bool RessourceAssisteAuCoursSurDomaine(const TBaseXiCX& base, Cardinal ressource, Cardinal cours, TypeDomaine domaine,
                                       bool avecEtat);
// The same, but never for a group.
bool CoursARessourceSurDomaine(const TBaseXiCX& base, Cardinal ressource, Cardinal cours, TypeDomaine domaine,
                               bool avecEtat);
// By any relation, in the weeks of DomaineEffectifCoursNumero.
bool RessourceDuCoursSurDomaine(const TBaseXiCX& base, Cardinal ressource, Cardinal cours, TypeDomaine domaine);

Cardinal NombreClassesEtPartiesDuCours(const TBaseXiCX& base, Cardinal cours);
// Counts relations; of a course that is not mobile, only those that meet its weeks.
Cardinal NombreRessourcesHorsGroupesDuCours(const TBaseXiCX& base, Cardinal cours);
// For each week, how many relations of the course are with that room or, for a group, with it and its rooms.
TypeIntegerParSemaine CompterSemainesDeSalleDansCours(const TBaseXiCX& base, Cardinal salle, Cardinal cours,
                                                      const TCardinalDynArray& relationsIgnorees = {});
