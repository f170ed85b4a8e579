#pragma once

#include "domaine/parametres.h"

struct TypeParametresConfiguration {
  bool operator==(const TypeParametresConfiguration&) const = default;
};

class TParametresConfiguration : public TParametresCX<TypeParametresConfiguration> {
 public:
  explicit TParametresConfiguration(TBaseXiCX& base) : TParametresCX(base, "CFG") {}

 protected:
  void Reglages(FluxReglages& flux, TypeParametresConfiguration& v) const override;
  void Section(FluxParametres& flux, TypeParametresConfiguration& v) const override;
};
