/*
 * Defines a record made of an Ident, and its table.
 */
#pragma once

#include "domaine/table.h"

struct TypeLiensPartie {
  Cardinal Ident = 0;
};

class TXiLiensPartie : public TXiCX<TypeLiensPartie> {
 public:
  explicit TXiLiensPartie(TBaseXiCX& base);
};
