#pragma once

#include "domaine/table.h"

struct TypeCalendrier {
  Cardinal Ident = 0;
};

class TXiCalendrier : public TXiCX<TypeCalendrier> {
 public:
  explicit TXiCalendrier(TBaseXiCX& base);
};
