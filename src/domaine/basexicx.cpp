/*
 * Once the members have added every set and table, declares the references and gives the sets
 * their defaults.
 */
#include "domaine/basexicx.h"

TBaseXiCX::TBaseXiCX(Cardinal rangBase) : TBaseXi(rangBase) {
  DeclarerReferences();
  for (const auto& ensemble : EnsemblesDeParametres()) ensemble->Initialiser();
}

void TBaseXiCX::InitialiserParametresDeLaGrille() {
  LibelleHeure.Initialiser();
  DemiPension.Initialiser();
  ParametresSite.Initialiser();
}
