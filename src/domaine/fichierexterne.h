/*
 * Defines a record made of an Ident, and its table.
 */
#pragma once

#include "domaine/table.h"

struct TypeFichierExterne {
  Cardinal Ident = 0;
};

class TXiFichierExterne : public TXiCX<TypeFichierExterne> {
 public:
  explicit TXiFichierExterne(TBaseXiCX& base);
};
