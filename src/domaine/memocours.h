/*
 * Defines a record made of an Ident, and its table.
 */
#pragma once

#include "domaine/table.h"

struct TypeMemoCours {
  Cardinal Ident = 0;
};

class TXiMemoCours : public TXiCX<TypeMemoCours> {
 public:
  explicit TXiMemoCours(TBaseXiCX& base);
};
