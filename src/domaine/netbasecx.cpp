#include "domaine/netbasecx.h"

#include "domaine/blocparametres.h"

TNetBaseCX::TNetBaseCX(TBaseXiCX& baseXi, TypeEnvironnementNetBase environnement)
    : TNetBase(baseXi, ".cmx", std::move(environnement)), FBaseXiCX(baseXi) {
  // What is changed here reaches the main server through its services, and comes back as commands.
  ControleBase().SetSauverModifications(false);
}

void TNetBaseCX::OuvrirBase() {
  TNetBase::OuvrirBase();
  FBaseXiCX.InitialiserParametres();
}

void TNetBaseCX::CommencerConversionGrilleHoraire(const TypeParametresTemps& grille) {
  FBaseXiCX.ConversionGrille.emplace(grille);
  ActiverEtatBase(ebEnConversionGrilleHoraire);
}

void TNetBaseCX::TerminerConversionGrilleHoraire() {
  DesactiverEtatBase(ebEnConversionGrilleHoraire);
  FBaseXiCX.ConversionGrille.reset();
}

void TNetBaseCX::LireParametres(Lecteur& lecteur) { LireBlocParametres(lecteur, FBaseXiCX); }

void TNetBaseCX::EcrireParametres(IFormatter& formatter) {
  EcrireBlocParametres(formatter, FBaseXiCX, GetVersionEcriture());
}
