/*
 * Defines a table whose records carry an Ident and nothing else.
 */
#pragma once

#include "domaine/table.h"

struct TypeRelationCours {
  Cardinal Ident = 0;
};

class TXiRelationCours : public TXiCX<TypeRelationCours> {
 public:
  explicit TXiRelationCours(TBaseXiCX& base);
};
