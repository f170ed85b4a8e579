#pragma once

#include "fondation/valeurs/ensemble_de.h"

// The kinds of constraint, in the order in which they are applied.
enum class TypeContrainte : std::uint8_t {
  Superposition,
  PicOccupation,
  Indispo,
  JourFerie,
  DemiPension,
  MaxHoraireSemaineMatiere,
  MaxHoraireJourMatiere,
  IncompatibiliteMatiere,
  MaxHoraireSemaineRessource,
  MaxHoraireJourRessource,
  SiteTrajet,
  SiteTrajetLong,
  SitePauses,
  SiteNbChangements,
  ValeurPlace,
  SuperposerTD,
  MaxPresenceAnnuelle,
  DJT,  // days and half-days at work in a week
  EspacementCours,
  Recreation,
};
using TypeContraintes = EnsembleDe<TypeContrainte>;
