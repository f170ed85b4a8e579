/*
 * Defines a record made of an Ident, and its table.
 */
#pragma once

#include "domaine/table.h"

struct TypeLettreType {
  Cardinal Ident = 0;
};

class TXiLettreTypeCX : public TXiCX<TypeLettreType> {
 public:
  explicit TXiLettreTypeCX(TBaseXiCX& base);
};
