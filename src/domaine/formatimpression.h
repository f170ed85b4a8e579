/*
 * Defines a record made of an Ident, and its table.
 */
#pragma once

#include "domaine/table.h"

struct TypeFormatImpression {
  Cardinal Ident = 0;
};

class TXiFormatImpression : public TXiCX<TypeFormatImpression> {
 public:
  explicit TXiFormatImpression(TBaseXiCX& base);
};
