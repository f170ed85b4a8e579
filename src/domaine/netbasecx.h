#pragma once

#include "domaine/basexicx.h"
#include "moteur/netbase.h"

// The school's base together with what keeps it: files with the extension ".cmx", the main server's stream, commands.
// Its tables and settings follow from TBaseXiCX.
class TNetBaseCX : public TNetBase {
 public:
  TNetBaseCX(TBaseXiCX& baseXi, TypeEnvironnementNetBase environnement);

  TBaseXiCX& BaseXiCX() const { return FBaseXiCX; }
  void OuvrirBase() override;  // empty tables, default settings

  // What is read from now on gets the places and hours per day and the working days of `grille`.
  void CommencerConversionGrilleHoraire(const TypeParametresTemps& grille);
  void TerminerConversionGrilleHoraire();

 protected:
  void LireParametres(Lecteur& lecteur) override;
  void EcrireParametres(IFormatter& formatter) override;

 private:
  TBaseXiCX& FBaseXiCX;
};
