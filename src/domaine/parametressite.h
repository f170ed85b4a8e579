#pragma once

#include "domaine/parametres.h"

struct TypeParametresSite {
  bool operator==(const TypeParametresSite&) const = default;
};

class TParametresSite : public TParametresCX<TypeParametresSite> {
 public:
  explicit TParametresSite(TBaseXiCX& base) : TParametresCX(base, "SIT") {}

 protected:
  void Reglages(FluxReglages& flux, TypeParametresSite& v) const override;
  void Section(FluxParametres& flux, TypeParametresSite& v) const override;
};
