/*
 * Defines a curriculum article that holds only its Ident.
 */
#pragma once

#include "domaine/table.h"

struct TypeCursus {
  Cardinal Ident = 0;
};

class TXiCursus : public TXiCX<TypeCursus> {
 public:
  explicit TXiCursus(TBaseXiCX& base);
};
