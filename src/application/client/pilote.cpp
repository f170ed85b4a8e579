#include "application/client/pilote.h"

void TPiloteSansFenetre::ActualiserSelonEtat(IMachineEtatClient& machine) {
  using enum TypeEtatClient;
  FReprise.Annuler();
  const TypeEtatClient etat = machine.GetEtatCourant();
  if (etat == EHC_EnEdition) FDelaiReprise = FReprises.Premiere;
  if (etat == EHC_DelogueDuControleur) FLiaison.OuvrirProfil("");  // nobody will choose one: the link says so
  if (etat != EHC_RechercheControleurSuspendue) return;
  FReprise = FBoucle.Minuterie(FLiaison.CompteRefuse() ? FReprises.Derniere : FDelaiReprise, false, [this, &machine] {
    FLiaison.EffacerErreurs();
    machine.DemanderPassageEtat(EHC_DeconnecteDuControleur);
  });
  FDelaiReprise = std::min(2 * FDelaiReprise, FReprises.Derniere);
}
