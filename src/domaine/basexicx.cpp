#include "domaine/basexicx.h"

TBaseXiCX::TBaseXiCX(Cardinal rangBase) : TBaseXi(rangBase) {
  DeclarerReferences();
  InitialiserParametres();
}

void TBaseXiCX::InitialiserParametres() {
  ParametresTemps.Initialiser();
  ParametresConfiguration.Initialiser();
  ParametresTaches.Initialiser();
  ParametresEtablissementEntete.Initialiser();
  DemiPension.Initialiser();
  InitialiserParametresDeLaGrille();
  ParametresStatutProfesseur.Initialiser();
  InfosVerifications = {};
}

void TBaseXiCX::InitialiserParametresDeLaGrille() {
  ParametresSite.Initialiser();
  LibelleHeure.Initialiser();
}
