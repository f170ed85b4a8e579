/*
 * Ties the school's data to the base that keeps it, follows changes of the base's name, and
 * brackets a conversion of the time grid.
 */
#include "domaine/netbasecx.h"

#include "domaine/fichierexterne.h"

TNetBaseCX::TNetBaseCX(TBaseXiCX& baseXi, TypeEnvironnementNetBase environnement)
    : TNetBaseClientServeurCX(baseXi, std::move(environnement)), FBaseXiCX(baseXi) {
  FBaseXiCX.InfosNetBase = this;
  // The files of a base lie in a folder of its name.
  FSurNomBase = Evenements().Add([this](TNetBase&, TypeEvenementNetBase evenement) {
    if (evenement == evt_NomBaseChange) FBaseXiCX.FichierExterne.ResetConfiguration(NomBase());
  });
}

void TNetBaseCX::CommencerConversionGrilleHoraire(const TypeParametresTemps& grille) {
  // The grid is stored before the flag is raised, so whoever sees the flag finds a grid.
  FBaseXiCX.ConversionGrille.emplace(grille);
  ActiverEtatBase(ebEnConversionGrilleHoraire);
}

void TNetBaseCX::TerminerConversionGrilleHoraire() {
  DesactiverEtatBase(ebEnConversionGrilleHoraire);
  FBaseXiCX.ConversionGrille.reset();
}
