/*
 * Declares a site record and the table class built on it.
 */
#pragma once

#include "domaine/table.h"

struct TypeSite {
  Cardinal Ident = 0;
};

class TXiSite : public TXiCX<TypeSite> {
 public:
  explicit TXiSite(TBaseXiCX& base);
};
