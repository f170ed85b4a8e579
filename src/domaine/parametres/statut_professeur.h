#pragma once

#include "domaine/parametres/parametres.h"

// What the statuses of teachers and their overtime are reckoned with.
struct TypeParametresStatutProfesseur {
  Cardinal NbMoisParDefaut = 12;
  Integer T3Min = 18450;
  Integer CycleT1 = 3;
  Integer SeuilHSS = 3500;
  Integer MaxHSS = 300;
  Integer SeuilHSA = 143500;
  Integer MaxHSA = 13000;
  // Bases before version 8 counted contributions another way.
  bool AncienApportEnAnnuel = true;
  Integer AncienApportParDefautProfesseur = 0;

  bool operator==(const TypeParametresStatutProfesseur&) const = default;
};

class TParametresStatutProfesseur : public TParametresCX<TypeParametresStatutProfesseur> {
 public:
  explicit TParametresStatutProfesseur(TBaseXiCX& base) : TParametresCX(base, "STPR") {}

 protected:
  std::string_view Colonnes(ColonnesSQL& colonnes, Cardinal enregistrement) const override;
  void Reglages(FluxReglages& flux, TypeParametresStatutProfesseur& v) const override;
  void Section(FluxParametres& flux, TypeParametresStatutProfesseur& v) const override;
};
