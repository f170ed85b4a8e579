#pragma once

#include "domaine/table.h"

struct TypeDisponibiliteCours {
  Cardinal Ident = 0;
};

class TXiDisponibiliteCours : public TXiCX<TypeDisponibiliteCours> {
 public:
  explicit TXiDisponibiliteCours(TBaseXiCX& base);
};
