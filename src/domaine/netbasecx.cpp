#include "domaine/netbasecx.h"

void TNetBaseCX::CommencerConversionGrilleHoraire(const TypeParametresTemps& grille) {
  FBaseXiCX.ConversionGrille.emplace(grille);
  ActiverEtatBase(ebEnConversionGrilleHoraire);
}

void TNetBaseCX::TerminerConversionGrilleHoraire() {
  DesactiverEtatBase(ebEnConversionGrilleHoraire);
  FBaseXiCX.ConversionGrille.reset();
}

IResultat TNetBaseCX::FaireApresChargementBase(IProgression* progression) {
  IResultat erreurs = TNetBaseClientServeurCX::FaireApresChargementBase(progression);
  AjouterAErreur(erreurs, FBaseXiCX.Ressource.ConversionAvant8.ConvertirIdentPartitionEnRelationPartition(),
                 "Partitions des ressources");
  return erreurs;
}
