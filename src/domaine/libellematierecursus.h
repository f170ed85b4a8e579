/*
 * Defines a record made of an Ident, and its table.
 */
#pragma once

#include "domaine/table.h"

struct TypeLibelleMatiereCursus {
  Cardinal Ident = 0;
};

class TXiLibelleMatiereCursus : public TXiCX<TypeLibelleMatiereCursus> {
 public:
  explicit TXiLibelleMatiereCursus(TBaseXiCX& base);
};
