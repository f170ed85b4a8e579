/*
 * Defines a table whose records have no field other than their Ident.
 */
#pragma once

#include "domaine/table.h"

struct TypeRelationRessourcePartition {
  Cardinal Ident = 0;
};

class TXiRelationRessourcePartition : public TXiCX<TypeRelationRessourcePartition> {
 public:
  explicit TXiRelationRessourcePartition(TBaseXiCX& base);
};
