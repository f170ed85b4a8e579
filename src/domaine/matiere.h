/*
 * Defines a record made of an Ident, and its table.
 */
#pragma once

#include "domaine/table.h"

struct TypeMatiere {
  Cardinal Ident = 0;
};

class TXiMatiere : public TXiCX<TypeMatiere> {
 public:
  explicit TXiMatiere(TBaseXiCX& base);
};
