/*
 * Pairs a record type with the table class that holds it.
 */
#pragma once

#include "domaine/table.h"

struct TypeLibelleClasse {
  Cardinal Ident = 0;
};

class TXiLibelleClasse : public TXiCX<TypeLibelleClasse> {
 public:
  explicit TXiLibelleClasse(TBaseXiCX& base);
};
