#pragma once

#include "services/cours/cours.h"

// The steps by which courses are split, merged and deleted, and by which a father follows his sons.

// --- Rows

// Writes the row unless its weeks, placement, family and shared properties are those that it has. Its booking request
// follows.
void EcrireCours(TServiceCX& c, Cardinal numero, const TypeCours& cours);
template <std::invocable<TypeCours&> Changer>
void ChangerCours(TServiceCX& c, Cardinal numero, Changer changer) {
  TypeCours cours = c.Base.Cours.Get(numero);
  changer(cours);
  EcrireCours(c, numero, cours);
}

// --- What hangs on a course

void CopierCursusDuCours(TServiceCX& c, Cardinal source, Cardinal cible);  // those that it lacks
void SupprimerCursusDuCours(TServiceCX& c, Cardinal cours);
// The booking request that a course was made for goes to the one that takes it in.
void TransfererDemande(TServiceCX& c, Cardinal source, Cardinal cible);
// Roll calls go where their sessions go; but not to a course that has one for that week.
void TransfererAppels(TServiceCX& c, Cardinal source, Cardinal cible, TypeDomaine semaines);
// A later session in one of these weeks has its own roll call.
void SupprimerAppels(TServiceCX& c, Cardinal cours, TypeDomaine semaines);
// With all that depends on it, but for its sons. Its father is not told.
void DetruireCours(TServiceCX& c, Cardinal cours);

// --- Operations

IResultat SupprimerTableauDeCours(TServiceCX& c, const TCardinalDynArray& cours, TypeDomaine domaine,
                                  bool forcerLesDroits, const TypeEnsembleEtatCours& etatsVerrouilles,
                                  TypeOptionOperationTableau option);
Cardinal RegrouperCoursSimples(TServiceCX& c, const TCardinalDynArray& cours, TypeGenreFractionnement fractionnement,
                               bool mobile);
