#pragma once

#include "domaine/parametres.h"

struct TypeParametresLibelleHeure {
  bool operator==(const TypeParametresLibelleHeure&) const = default;
};

class TParametresLibelleHeure : public TParametresCX<TypeParametresLibelleHeure> {
 public:
  explicit TParametresLibelleHeure(TBaseXiCX& base) : TParametresCX(base, "LIBH") {}

 protected:
  void Reglages(FluxReglages& flux, TypeParametresLibelleHeure& v) const override;
  void Section(FluxParametres& flux, TypeParametresLibelleHeure& v) const override;
};
