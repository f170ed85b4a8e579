/*
 * Defines a table whose records hold nothing but their Ident.
 */
#pragma once

#include "domaine/table.h"

struct TypeRegroupementCours {
  Cardinal Ident = 0;
};

class TXiRegroupementCours : public TXiCX<TypeRegroupementCours> {
 public:
  explicit TXiRegroupementCours(TBaseXiCX& base);
};
