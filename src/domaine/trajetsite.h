/*
 * Declares a record holding an Ident and the table class for it.
 */
#pragma once

#include "domaine/table.h"

struct TypeTrajetSite {
  Cardinal Ident = 0;
};

class TXiTrajetSite : public TXiCX<TypeTrajetSite> {
 public:
  explicit TXiTrajetSite(TBaseXiCX& base);
};
