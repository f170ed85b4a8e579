#pragma once

#include "domaine/parametres.h"

struct TypeParametresStatutProfesseur {
  bool operator==(const TypeParametresStatutProfesseur&) const = default;
};

class TParametresStatutProfesseur : public TParametresCX<TypeParametresStatutProfesseur> {
 public:
  explicit TParametresStatutProfesseur(TBaseXiCX& base) : TParametresCX(base, "STPR") {}

 protected:
  void Reglages(FluxReglages& flux, TypeParametresStatutProfesseur& v) const override;
  void Section(FluxParametres& flux, TypeParametresStatutProfesseur& v) const override;
};
