/*
 * Declares a situation record, identified by Ident, and its table class.
 */
#pragma once

#include "domaine/table.h"

struct TypeSituation {
  Cardinal Ident = 0;
};

class TXiSituation : public TXiCX<TypeSituation> {
 public:
  explicit TXiSituation(TBaseXiCX& base);
};
