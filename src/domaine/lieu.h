/*
 * Defines a record made of an Ident, and its table.
 */
#pragma once

#include "domaine/table.h"

struct TypeLieu {
  Cardinal Ident = 0;
};

class TXiLieu : public TXiCX<TypeLieu> {
 public:
  explicit TXiLieu(TBaseXiCX& base);
};
