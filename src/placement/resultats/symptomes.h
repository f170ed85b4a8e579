#pragma once

#include "fondation/valeurs/ensemble_de.h"

// What can stand in the way of a course. Browsers read these numbers: the order binds.
enum TypeSymptome : std::uint8_t {
  DAucune,
  DOccupe,
  DOccupeVerrouille,
  DOccupeVerrouilleSouple,
  DOccupeProtege,  // by a course that the connected user may not touch
  DGroupeSature,   // every room of the group is taken
  DEspacementCours,
  DIndispoCours,
  DIndispoRessource,
  DVoeuCours,
  DVoeuRessource,
  DMatieresIncompatibles,
  DMaxHeureJourMatiere,
  DMaxHeureHebdoMatiere,
  DDemiPension,  // no time would be left for lunch
  DJourFerie,
  DMaxHeureJourRessource,
  DMaxHeureHebdoRessource,
  DHorsGrille,
  DSitesHeureTransition,  // a change of site without a pause
  DSitesDureeTrajet,
  DSitesNbTransitions,
  DSitesInterdiction,
  DSitesIncoherence,
  DMaxJoursAnnuelsRessource,
  DMaxJoursTravailles,
  DMaxDemiJoursTravailles,
  DPauses,  // the course would run across a break
};
using TypeSymptomes = EnsembleDe<TypeSymptome>;
using TypeDiagnostic = TypeSymptome;
using TypeDiagnostics = TypeSymptomes;

// A place stays possible in spite of wishes; it is impossible with any of the problems.
inline constexpr TypeSymptomes kSymptomesVoeux = {DVoeuCours, DVoeuRessource};
inline constexpr TypeSymptomes kSymptomesProblemes = TypeSymptomes(~Cardinal{1}) - kSymptomesVoeux;

inline constexpr TypeSymptomes kSymptomesToleres = {DIndispoCours,
                                                    DMatieresIncompatibles,
                                                    DMaxHeureJourMatiere,
                                                    DMaxHeureHebdoMatiere,
                                                    DMaxHeureJourRessource,
                                                    DMaxHeureHebdoRessource,
                                                    DMaxJoursAnnuelsRessource,
                                                    DMaxJoursTravailles,
                                                    DMaxDemiJoursTravailles,
                                                    DPauses};
inline constexpr TypeSymptomes kSymptomesFeries = {DJourFerie};
inline constexpr TypeSymptomes kSymptomesBloquants = kSymptomesProblemes - kSymptomesToleres - kSymptomesFeries;
inline constexpr TypeSymptomes kSymptomesNonForcables = {DOccupeVerrouille, DOccupeProtege, DGroupeSature};
// They close a place. The browser client tells them, in words, to whoever asks for a room there.
inline constexpr TypeSymptomes kSymptomesFermants = kSymptomesBloquants | kSymptomesFeries;

// From the mildest to the worst.
inline constexpr std::array kCategoriesSymptomes = {kSymptomesToleres, kSymptomesBloquants, kSymptomesFeries,
                                                    kSymptomesNonForcables};
