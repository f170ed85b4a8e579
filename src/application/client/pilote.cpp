#include "application/client/pilote.h"

void TPiloteSansFenetre::ActualiserSelonEtat(IMachineEtatClient& machine) {
  FReprise.Annuler();
  if (machine.GetEtatCourant() != TypeEtatClient::EHC_RechercheControleurSuspendue) return;
  FReprise = FBoucle.Minuterie(FDelaiReprise, false, [this, &machine] {
    EffacerErreurs();
    machine.DemanderPassageEtat(TypeEtatClient::EHC_DeconnecteDuControleur);
  });
}
