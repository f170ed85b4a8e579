/*
 * Defines a table whose records contain just their Ident.
 */
#pragma once

#include "domaine/table.h"

struct TypeRelationMatieres {
  Cardinal Ident = 0;
};

class TXiRelationMatieres : public TXiCX<TypeRelationMatieres> {
 public:
  explicit TXiRelationMatieres(TBaseXiCX& base);
};
