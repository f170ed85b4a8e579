#pragma once

#include "domaine/table.h"

struct TypeFamille {
  Cardinal Ident = 0;
};

class TXiFamille : public TXiCX<TypeFamille> {
 public:
  explicit TXiFamille(TBaseXiCX& base);
};
