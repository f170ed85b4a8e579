/*
 * Defines a table whose records hold an Ident, 0 by default, and nothing more.
 */
#pragma once

#include "domaine/table.h"

struct TypeRelationEleveResponsable {
  Cardinal Ident = 0;
};

class TXiRelationEleveResponsable : public TXiCX<TypeRelationEleveResponsable> {
 public:
  explicit TXiRelationEleveResponsable(TBaseXiCX& base);
};
