/*
 * Defines a table whose records hold only an Ident, 0 by default.
 */
#pragma once

#include "domaine/table.h"

struct TypeRelationCoursCursus {
  Cardinal Ident = 0;
};

class TXiRelationCoursCursus : public TXiCX<TypeRelationCoursCursus> {
 public:
  explicit TXiRelationCoursCursus(TBaseXiCX& base);
};
