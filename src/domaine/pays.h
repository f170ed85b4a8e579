#pragma once

#include "domaine/table.h"

struct TypePays {
  Cardinal Ident = 0;
};

class TXiPays : public TXiCX<TypePays> {
 public:
  explicit TXiPays(TBaseXiCX& base);
};
