/*
 * Defines a record made of an Ident, and its table.
 */
#pragma once

#include "domaine/table.h"

struct TypeModaliteAdmission {
  Cardinal Ident = 0;
};

class TXiModaliteAdmission : public TXiCX<TypeModaliteAdmission> {
 public:
  explicit TXiModaliteAdmission(TBaseXiCX& base);
};
