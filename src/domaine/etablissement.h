/*
 * Defines a record that holds only an Ident, and its table.
 */
#pragma once

#include "domaine/table.h"

struct TypeEtablissement {
  Cardinal Ident = 0;
};

class TXiEtablissement : public TXiCX<TypeEtablissement> {
 public:
  explicit TXiEtablissement(TBaseXiCX& base);
};
