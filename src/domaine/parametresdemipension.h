#pragma once

#include "domaine/parametres.h"

struct TypeParametresDemiPension {
  bool operator==(const TypeParametresDemiPension&) const = default;
};

class TParametresDemiPension : public TParametresCX<TypeParametresDemiPension> {
 public:
  explicit TParametresDemiPension(TBaseXiCX& base) : TParametresCX(base, "DP") {}

 protected:
  void Reglages(FluxReglages& flux, TypeParametresDemiPension& v) const override;
  void Section(FluxParametres& flux, TypeParametresDemiPension& v) const override;
};
