/*
 * A table whose articles hold only an Ident so far.
 */
#pragma once

#include "domaine/table.h"

struct TypeApportCursus {
  Cardinal Ident = 0;
};

class TXiApportCursus : public TXiCX<TypeApportCursus> {
 public:
  explicit TXiApportCursus(TBaseXiCX& base);
};
