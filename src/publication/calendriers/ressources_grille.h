#pragma once

#include "fondation/valeurs/ensemble_de.h"
#include "types/collections/collection.h"
#include "types/semaines/domaine.h"

class TBaseXiCX;

// Whose courses stand in the exported timetable of a resource: "impAvecPartiePourClasse" shows those of its TDs in that
// of a class.
enum class TypeOptionFiltreCours : std::uint8_t {
  impQueCoursDuDomaine,
  impAvecClassePourClasse,
  impAvecPartiePourClasse,
  impAvecOptionPourClasse,
  impAvecClassePourPartie,
  impAvecPartiePourPartie,
  impAvecClassePourOption,
  impAvecPartiePourOption,
  impAvecComposantePourGroupe,
  impRegrouperRessourcesMemeClasse,
  impFusionCoursPartie,
};
using TypeOptionsFiltreCours = EnsembleDe<TypeOptionFiltreCours>;

// The resource itself first, as far as its own courses count, then the others.
TCardinalDynArray RessourcesUtiles(const TBaseXiCX& base, Cardinal ressource, const TypeOptionsFiltreCours& filtre);

// One exported timetable.
struct TypeRessourceGrille {
  Cardinal RangRelationRessource = 0;  // of the relation that it was asked by
  Cardinal NumeroRessourcePrincipale = 0;
  TCardinalDynArray RessourcesUtiles;
};
using TypeRessourcesParGrille = std::vector<TypeRessourceGrille>;

// AvecParties: a class whose TDs and options users do not see one by one shows their courses.
enum class Deploiement { SansEgard, AvecParties };
// One timetable for each resource, empty for a number without article.
TypeRessourcesParGrille RessourcesParGrilleDeRessources(const TBaseXiCX& base, const TCardinalDynArray& ressources,
                                                        const TypeOptionsFiltreCours& filtre, Deploiement deploiement);
// The same for the second resources of relations, given by their rank among all. On demand those that have the same
// first resource share its timetable.
TypeRessourcesParGrille RessourcesParGrilleDeRelations(const TBaseXiCX& base, const TCardinalDynArray& rangs,
                                                       const TypeOptionsFiltreCours& filtre, Deploiement deploiement);

// Those that a student belongs to and that have a course in these weeks, by kind and name.
TCardinalDynArray RessourcesEleveSurDomaine(const TBaseXiCX& base, Cardinal eleve, TypeDomaine domaine);
// One timetable for each student.
TypeRessourcesParGrille RessourcesParGrilleDEleves(const TBaseXiCX& base, const TCardinalDynArray& eleves,
                                                   TypeDomaine domaine);
