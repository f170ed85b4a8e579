#pragma once

#include "domaine/table.h"

struct TypeProfession {
  Cardinal Ident = 0;
};

class TXiProfession : public TXiCX<TypeProfession> {
 public:
  explicit TXiProfession(TBaseXiCX& base);
};
