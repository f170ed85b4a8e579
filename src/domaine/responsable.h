/*
 * Defines an article with only a number, and its table.
 */
#pragma once

#include "domaine/table.h"

struct TypeResponsable {
  Cardinal Ident = 0;
};

class TXiResponsable : public TXiCX<TypeResponsable> {
 public:
  explicit TXiResponsable(TBaseXiCX& base);
};
