#pragma once

#include "domaine/parametres.h"

struct TypeParametresTemps {
  bool operator==(const TypeParametresTemps&) const = default;
};

class TParametresTemps : public TParametresCX<TypeParametresTemps> {
 public:
  explicit TParametresTemps(TBaseXiCX& base) : TParametresCX(base, "TPS") {}

 protected:
  void Reglages(FluxReglages& flux, TypeParametresTemps& v) const override;
  void Section(FluxParametres& flux, TypeParametresTemps& v) const override;
};
