/*
 * Defines a table whose records consist of one Ident, 0 by default.
 */
#pragma once

#include "domaine/table.h"

struct TypeRelationRessourceMatiere {
  Cardinal Ident = 0;
};

class TXiRelationRessourceMatiere : public TXiCX<TypeRelationRessourceMatiere> {
 public:
  explicit TXiRelationRessourceMatiere(TBaseXiCX& base);
};
