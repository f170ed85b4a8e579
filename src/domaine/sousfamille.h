#pragma once

#include "domaine/table.h"

struct TypeSousFamille {
  Cardinal Ident = 0;
};

class TXiSousFamille : public TXiCX<TypeSousFamille> {
 public:
  explicit TXiSousFamille(TBaseXiCX& base);
};
