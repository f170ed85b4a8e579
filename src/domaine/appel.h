/*
 * A table whose articles hold nothing but their Ident.
 */
#pragma once

#include "domaine/table.h"

struct TypeAppel {
  Cardinal Ident = 0;
};

class TXiAppel : public TXiCX<TypeAppel> {
 public:
  explicit TXiAppel(TBaseXiCX& base);
};
