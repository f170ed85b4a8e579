#pragma once

#include "moteur/tables/declaration.h"

class TBaseXiCX;

// A table of the school's base. The settings and tables that its rules ask stand in FBase: the base that owns it, which
// need not be the one on display.
template <typename T>
class TXiCX : public TXiClientServeur<T> {
 public:
  TXiCX(TBaseXiCX& base, const DeclarationTable& declaration) : TXiClientServeur<T>(declaration), FBase(base) {}

 protected:
  TBaseXiCX& FBase;
};
