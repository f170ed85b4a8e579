/*
 * Defines a table whose records hold an Ident and nothing besides.
 */
#pragma once

#include "domaine/table.h"

struct TypeRelationParenteCours {
  Cardinal Ident = 0;
};

class TXiRelationParenteCours : public TXiCX<TypeRelationParenteCours> {
 public:
  explicit TXiRelationParenteCours(TBaseXiCX& base);
};
