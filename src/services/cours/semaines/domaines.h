#pragma once

#include <optional>

#include "services/cours/cours.h"

// A change to the potential weeks (DP) and to the weeks (DC) of one course. Only a mobile course has potential weeks of
// its own, and a family shares them; a father has no weeks but those of his sons.
struct TypeModificationDomaines {
  TypeDomaine ADPAAjouter = {}, ADPAEnlever = {};
  TypeDomaine ADCAAjouter = {}, ADCAEnlever = {};  // a week that stands in both stays
  bool ARemplacementPeriode = false;               // only the added weeks are placed again
  Integer ANouvNbSeances = 0;                      // below 1: as it comes
  bool AOnForce = false;                           // the resources of a simple mobile course lose its lost weeks
  TypeEnsembleEtatCours AEtatsOuLeVerrouillageEstActifEnMono = {};
  bool APlacementSurJourFerie = false;
  std::optional<Cardinal> APlaceFutur = {};  // of the added weeks, when it is another
  bool AOnForcePlacementCours = false;
  bool ADeplacementDomaineAEnleverVersDomaineAJouter = false;  // added weeks go only to those who lose some
  TypeDomaine APeriodeAffichage = {};                          // and only to those who attend in these

  bool EstVide() const {
    return (ADPAAjouter | ADPAEnlever | ADCAAjouter | ADCAEnlever).EstVide() && ANouvNbSeances < 1;
  }
};

enum class ControleDomaines : std::uint8_t {
  Possible,
  RienAFaire,
  Refusee,
  RienNeResterait,
  TropPeuDeSemaines,  // for its sessions
  TropPeuDeSeances,   // for its weeks
};
// Takes out of the request what would have no effect.
ControleDomaines VerifierModificationDomaines(const TServiceCX& c, Cardinal cours, TypeModificationDomaines& demande);

// Answers the course that carries the change. Any refusal is "Modification impossible".
Cardinal ModifierDomainesCours(TServiceCX& c, Cardinal cours, TypeModificationDomaines demande);
