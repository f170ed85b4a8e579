/*
 * Declares the three entry points and the functions they reach through the table of kinds. A
 * function that takes Marques writes where a symptom holds, and one that takes Ponderateur adds
 * values to starts. None of them returns a result: what they find accumulates in their second
 * argument.
 */
#pragma once

#include "placement/contraintes/genres.h"
#include "placement/contraintes/marques.h"

// Depends on the set alone, so it can be asked before any context exists.
BesoinsEvaluation BesoinsDe(const TypeContraintes& contraintes);
void CalculerDiagnostic(const TypeContraintes& contraintes, const TContexteEval& contexte, Marques& marques);
// Separate from the diagnostic: a kind such as Indispo takes part in both, through two functions.
void CalculerValeur(const TypeContraintes& contraintes, const TContexteEval& contexte, Ponderateur& valeurs);

// The kinds. Each looks by itself whether the settings and the resources call for it.

// superposition.cpp
void ContrainteSuperposition(const TContexteEval& c, Marques& marques);
void ContraintePicOccupation(const TContexteEval& c, Marques& marques);
void ContrainteEspacementCours(const TContexteEval& c, Marques& marques);

// disponibilites.cpp
void ContrainteIndispo(const TContexteEval& c, Marques& marques);
// Walks the same entries as ContrainteIndispo, so both cover the same starts and weeks.
void ValeurIndispo(const TContexteEval& c, Ponderateur& valeurs);
void ContrainteJourFerie(const TContexteEval& c, Marques& marques);
// A break that falls exactly on the start or the end of the course does not count as cut.
void ContrainteRecreation(const TContexteEval& c, Marques& marques);

// demi_pension.cpp
void ContrainteDemiPension(const TContexteEval& c, Marques& marques);

// seuils.cpp
void ContrainteMaxHoraireSemaineMatiere(const TContexteEval& c, Marques& marques);
void ContrainteMaxHoraireJourMatiere(const TContexteEval& c, Marques& marques);
void ValeurRepulsionMatiere(const TContexteEval& c, Ponderateur& valeurs);
void ContrainteIncompatibiliteMatiere(const TContexteEval& c, Marques& marques);
void ContrainteMaxHoraireSemaineRessource(const TContexteEval& c, Marques& marques);
void ContrainteMaxHoraireJourRessource(const TContexteEval& c, Marques& marques);

// trajets.cpp
void ContrainteSiteTrajet(const TContexteEval& c, Marques& marques);
void ContrainteSiteTrajetLong(const TContexteEval& c, Marques& marques);

// changements_de_site.cpp
void ContrainteSitePauses(const TContexteEval& c, Marques& marques);
void ContrainteSiteNbChangements(const TContexteEval& c, Marques& marques);

// valeurs.cpp
void ValeurEsthetique(const TContexteEval& c, Ponderateur& valeurs);
void ValeurSuperposerTD(const TContexteEval& c, Ponderateur& valeurs);

// presence.cpp
void ContrainteMaxPresenceAnnuelle(const TContexteEval& c, Marques& marques);
// A weekly maximum of zero or less means no limit.
void ContrainteDJT(const TContexteEval& c, Marques& marques);
