/*
 * Defines a record made of an Ident, and its table.
 */
#pragma once

#include "domaine/table.h"

struct TypeJourFerie {
  Cardinal Ident = 0;
};

class TXiJourFerie : public TXiCX<TypeJourFerie> {
 public:
  explicit TXiJourFerie(TBaseXiCX& base);
};
