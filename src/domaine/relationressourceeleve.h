/*
 * Defines a table whose records hold their Ident and nothing else.
 */
#pragma once

#include "domaine/table.h"

struct TypeRelationRessourceEleve {
  Cardinal Ident = 0;
};

class TXiRelationRessourceEleve : public TXiCX<TypeRelationRessourceEleve> {
 public:
  explicit TXiRelationRessourceEleve(TBaseXiCX& base);
};
