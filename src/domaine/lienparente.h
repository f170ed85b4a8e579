/*
 * Defines a record made of an Ident, and its table.
 */
#pragma once

#include "domaine/table.h"

struct TypeLienParente {
  Cardinal Ident = 0;
};

class TXiLienParente : public TXiCX<TypeLienParente> {
 public:
  explicit TXiLienParente(TBaseXiCX& base);
};
