#pragma once

#include "placement/contexte/contexte_master.h"
#include "placement/contexte/cours_evalue.h"
#include "placement/resultats/val_places.h"

// Where could this course go, and what stands in its way? Nothing here changes the base. For the courses that hold one
// place, see TEvaluateurCours::GetGenantsDirects.

struct OptionsEvaluation {
  TValPlaces* ValPlaces = nullptr;  // these two are filled anew when given
  TDiagnostics* Diagnostics = nullptr;
  bool ChercherMeilleurePlace = false;
  bool AvecDomaineResidu = false;  // weeks in which the course may not take place are evaluated too
  bool PlacementSurJourFerie = false;
  bool ImposesVerrouilles = true;  // with AvecDomaineResidu, false lets the search move the imposed sons of a father
  Cardinal Duree = 0;              // in place of the course's own
  TypeDomaine DomainePrioritaire;  // when not empty, the search keeps to these weeks
  TypePonderationsCalculateur Ponderations;
  CoursEstProtege EstProtege;
};

// Without a search, or without a week to evaluate: no place.
struct TypeResultatEvaluation {
  Cardinal NumeroCours = 0;
  Cardinal MeilleurePlace = 0;  // NONPLACE for none
  TypeDomaine MeilleurDomaine;
  bool DomaineComplet = false;  // a week was found for every session
  bool PlaceTrouvee = false;
  bool PlaceDifferente = false;  // the place or the weeks are not those that the course has
};

TypeResultatEvaluation EvaluerCours(const TBaseXiCX& base, CoursEvalue cours, TypeDomaine domaine,
                                    const OptionsEvaluation& options);
inline TypeResultatEvaluation EvaluerCours(const TBaseXiCX& base, Cardinal cours, TypeDomaine domaine,
                                           const OptionsEvaluation& options) {
  return EvaluerCours(base, CoursDeLaBase(base, cours), domaine, options);
}

// How many sessions a placement in these weeks has to find a week for. The weeks of the sons that stay leave `domaine`.
Integer NombreSeancesAPlacer(const TBaseXiCX& base, const CoursEvalue& cours, TypeDomaine& domaine, bool imposesFiges);
