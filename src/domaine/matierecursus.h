/*
 * Defines a record made of an Ident, and its table.
 */
#pragma once

#include "domaine/table.h"

struct TypeMatiereCursus {
  Cardinal Ident = 0;
};

class TXiMatiereCursus : public TXiCX<TypeMatiereCursus> {
 public:
  explicit TXiMatiereCursus(TBaseXiCX& base);
};
