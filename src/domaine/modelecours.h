/*
 * Defines a record made of an Ident, and its table.
 */
#pragma once

#include "domaine/table.h"

struct TypeModeleCours {
  Cardinal Ident = 0;
};

class TXiModeleCours : public TXiCX<TypeModeleCours> {
 public:
  explicit TXiModeleCours(TBaseXiCX& base);
};
