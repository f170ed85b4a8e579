#pragma once

#include "liaison/services/service.h"

class TServiceCX;

// The general switches of a base.
struct IServiceParametresConfiguration : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceParametresConfiguration",
                                             "{46F774AB-13AB-4AC8-BDFB-CC83F005BA1B}"_guid};
  using TServiceInvocable::TServiceInvocable;

  PROCEDURE(ModifierLienSelonAutresClasses, bool ALiensSelonAutresClasses);
  PROCEDURE(ModifierActivationModuleEtCursus, bool AModulesEtCursusActives);
  PROCEDURE(ModifierSuiviModificationPageHTML, bool ASuiviModificationPageHTML);
  PROCEDURE(ModifierActivationCFA, bool AActivationCFA);
  PROCEDURE(ModifierFichierRacineHTML, const std::string& AFichierRacineHTML);
  PROCEDURE(ModifierGestionParEleves, bool AGestionParEleves);
  PROCEDURE(ModifierGestionEffectif, bool AGestionEffectif);
  PROCEDURE(ModifierConserverTrace, bool AConserverTrace);
  PROCEDURE(ModifierJoursConservationJournal, Cardinal ANbJoursConservations);
  PROCEDURE(SupprimerLesJournauxInutiles);
  PROCEDURE(ModifierIndicatifSMSDefaut, const std::string& AIndicatifSMS);
};
void Definir(IServiceParametresConfiguration& s, TServiceCX& c);
