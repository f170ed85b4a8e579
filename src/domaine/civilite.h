#pragma once

#include "domaine/table.h"

struct TypeCivilite {
  Cardinal Ident = 0;
};

class TXiCivilite : public TXiCX<TypeCivilite> {
 public:
  explicit TXiCivilite(TBaseXiCX& base);
};
