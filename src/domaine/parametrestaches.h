#pragma once

#include "domaine/parametres.h"

struct TypeParametresParametresTaches {
  bool operator==(const TypeParametresParametresTaches&) const = default;
};

class TParametresParametresTaches : public TParametresCX<TypeParametresParametresTaches> {
 public:
  explicit TParametresParametresTaches(TBaseXiCX& base) : TParametresCX(base, "PT") {}

 protected:
  void Reglages(FluxReglages& flux, TypeParametresParametresTaches& v) const override;
  void Section(FluxParametres& flux, TypeParametresParametresTaches& v) const override;
};
