#include "domaine/netbasecx.h"

void TNetBaseCX::CommencerConversionGrilleHoraire(const TypeParametresTemps& grille) {
  FBaseXiCX.ConversionGrille.emplace(grille);
  ActiverEtatBase(ebEnConversionGrilleHoraire);
}

void TNetBaseCX::TerminerConversionGrilleHoraire() {
  DesactiverEtatBase(ebEnConversionGrilleHoraire);
  FBaseXiCX.ConversionGrille.reset();
}
