/*
 * Pairs a record type with the table class that holds it.
 */
#pragma once

#include "domaine/table.h"

struct TypeLibelleSalle {
  Cardinal Ident = 0;
};

class TXiLibelleSalle : public TXiCX<TypeLibelleSalle> {
 public:
  explicit TXiLibelleSalle(TBaseXiCX& base);
};
