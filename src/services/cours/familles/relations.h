#pragma once

#include <map>
#include <vector>

#include "services/cours/cours.h"

// Writing who attends a course. These ask for no right and cut nothing to the weeks of the course. A relation without
// weeks is not kept; in a placed course, the weeks that change are marked for the resource.

// The weeks of the relations of one course with one resource, by rank: one for each room that it takes from a group.
using SemainesParRang = std::vector<TypeDomaine>;
using Presences = std::map<Cardinal, SemainesParRang>;  // by resource

SemainesParRang LireRelations(const TBaseXiCX& base, Cardinal cours, Cardinal ressource);
Presences LirePresences(const TBaseXiCX& base, Cardinal cours);
Presences PresencesReunies(const TBaseXiCX& base, const TCardinalDynArray& cours);  // rank by rank
Presences PresencesDans(Presences presences, TypeDomaine domaine);

// Only what differs is written.
void EcrireRelationCours(TServiceCX& c, Cardinal relation, TypeDomaine domaine);
void EcrireRelations(TServiceCX& c, Cardinal cours, Cardinal ressource, SemainesParRang semaines);
void EcrirePresences(TServiceCX& c, Cardinal cours, const Presences& presences);
// Not for a mobile course, whose resources attend its potential weeks.
void AjusterRelationsAuDomaineDuCours(TServiceCX& c, Cardinal cours);

// The weeks in which a resource can be given to the course.
TypeDomaine DomaineDesPresences(const TBaseXiCX& base, Cardinal cours);
// Refuses a resource that is protected for the connected user: "Droits insuffisants".
void ExigerAccesALaRessource(const TServiceCX& c, Cardinal ressource);

void DefinirRelationsDesCours(IServiceCours& s, TServiceCX& c);
