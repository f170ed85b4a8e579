/*
 * Defines a table whose records hold just an Ident.
 */
#pragma once

#include "domaine/table.h"

struct TypeRelationRessources {
  Cardinal Ident = 0;
};

class TXiRelationRessources : public TXiCX<TypeRelationRessources> {
 public:
  explicit TXiRelationRessources(TBaseXiCX& base);
};
