#include "domaine/netbasecx.h"

#include "domaine/fichierexterne.h"

TNetBaseCX::TNetBaseCX(TBaseXiCX& baseXi, TypeEnvironnementNetBase environnement)
    : TNetBaseClientServeurCX(baseXi, std::move(environnement)), FBaseXiCX(baseXi) {
  FBaseXiCX.InfosNetBase = this;
  Evenements().Abonner({"evt_NomBaseChange"}, TypeCallbackNotification::De<&TNetBaseCX::SurNomBase>(*this));
}

// The files of a base lie in a folder of its name.
void TNetBaseCX::SurNomBase(TPublisher&, TypeEvenement, const void*) {
  FBaseXiCX.FichierExterne.ResetConfiguration(NomBase());
}

void TNetBaseCX::CommencerConversionGrilleHoraire(const TypeParametresTemps& grille) {
  FBaseXiCX.ConversionGrille.emplace(grille);
  ActiverEtatBase(ebEnConversionGrilleHoraire);
}

void TNetBaseCX::TerminerConversionGrilleHoraire() {
  DesactiverEtatBase(ebEnConversionGrilleHoraire);
  FBaseXiCX.ConversionGrille.reset();
}
