/*
 * Defines a table whose records are reduced to their Ident.
 */
#pragma once

#include "domaine/table.h"

struct TypeRelationCursusModule {
  Cardinal Ident = 0;
};

class TXiRelationCursusModule : public TXiCX<TypeRelationCursusModule> {
 public:
  explicit TXiRelationCursusModule(TBaseXiCX& base);
};
