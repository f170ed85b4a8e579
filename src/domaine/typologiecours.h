/*
 * Declares a record holding an Ident and the table class over it.
 */
#pragma once

#include "domaine/table.h"

struct TypeTypologieCours {
  Cardinal Ident = 0;
};

class TXiTypologieCours : public TXiCX<TypeTypologieCours> {
 public:
  explicit TXiTypologieCours(TBaseXiCX& base);
};
