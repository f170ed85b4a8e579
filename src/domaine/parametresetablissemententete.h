#pragma once

#include "domaine/parametres.h"

struct TypeParametresEtablissementEntete {
  bool operator==(const TypeParametresEtablissementEntete&) const = default;
};

class TParametresEtablissementEntete : public TParametresCX<TypeParametresEtablissementEntete> {
 public:
  explicit TParametresEtablissementEntete(TBaseXiCX& base) : TParametresCX(base, "ETAB") {}

 protected:
  void Reglages(FluxReglages& flux, TypeParametresEtablissementEntete& v) const override;
  void Section(FluxParametres& flux, TypeParametresEtablissementEntete& v) const override;
};
