/*
 * Defines a resource article reduced to its number, and its table.
 */
#pragma once

#include "domaine/table.h"

struct TypeRessource {
  Cardinal Ident = 0;
};

class TXiRessource : public TXiCX<TypeRessource> {
 public:
  explicit TXiRessource(TBaseXiCX& base);
};
