#pragma once

#include "moteur/parametres/reglages.h"

class TBaseXiCX;

// A settings set of the school's base; FBase owns it.
template <typename V>
class TParametresCX : public TParametresDe<V> {
 public:
  TParametresCX(TBaseXiCX& base, const char* nom, NumeroVersion depuis = {})
      : TParametresDe<V>(nom, depuis), FBase(base) {}

 protected:
  TBaseXiCX& FBase;
};
