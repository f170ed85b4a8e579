#include "domaine/parametres/statut_professeur.h"

void TParametresStatutProfesseur::Reglages(FluxReglages& flux, TypeParametresStatutProfesseur& v) const {
  flux.Comme<Integer>(2, "", v.NbMoisParDefaut);
  flux(3, v.T3Min);
  flux(4, v.CycleT1);
  flux(5, v.SeuilHSS);
  flux(6, v.MaxHSS);
  flux(7, v.SeuilHSA);
  flux(8, v.MaxHSA);
}

void TParametresStatutProfesseur::Section(FluxParametres& flux, TypeParametresStatutProfesseur& v) const {
  if (flux.Avant({8, 0, 0})) flux(v.AncienApportEnAnnuel);
  flux(v.AncienApportParDefautProfesseur, v.NbMoisParDefaut, v.T3Min, v.CycleT1, v.SeuilHSS, v.MaxHSS, v.SeuilHSA,
       v.MaxHSA);
}
