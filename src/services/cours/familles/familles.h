#pragma once

#include "services/cours/cours.h"

// The steps by which courses are split, merged and deleted, and by which a father follows his sons.

// --- Rows

// Writes the row unless its weeks, placement, family and shared properties are those that it has.
void EcrireCours(TServiceCX& c, Cardinal numero, const TypeCours& cours);
template <std::invocable<TypeCours&> Changer>
void ChangerCours(TServiceCX& c, Cardinal numero, Changer changer) {
  TypeCours cours = c.Base.Cours.Get(numero);
  changer(cours);
  EcrireCours(c, numero, cours);
}

// --- Fathers

void RecalculerDomainesDuPere(TServiceCX& c, Cardinal pere);  // with his state and his relations
// Of any member of a mobile family: each son may take the father's weeks, less those of his placed brothers unless they
// may share them.
void MettreAJourDomainesPotentielsDesFilsMobiles(TServiceCX& c, Cardinal cours);

// --- What hangs on a course

void CopierCursusDuCours(TServiceCX& c, Cardinal source, Cardinal cible);  // those that it lacks
void SupprimerCursusDuCours(TServiceCX& c, Cardinal cours);
// Roll calls go where their sessions go; but not to a course that has one for that week.
void TransfererAppels(TServiceCX& c, Cardinal source, Cardinal cible, TypeDomaine semaines);
// With all that depends on it, but for its sons. Its father is not told.
void DetruireCours(TServiceCX& c, Cardinal cours);

// --- Operations

IResultat SupprimerTableauDeCours(TServiceCX& c, const TCardinalDynArray& cours, TypeDomaine domaine,
                                  bool forcerLesDroits, const TypeEnsembleEtatCours& etatsVerrouilles,
                                  TypeOptionOperationTableau option);
Cardinal RegrouperCoursSimples(TServiceCX& c, const TCardinalDynArray& cours, TypeGenreFractionnement fractionnement,
                               bool mobile);
