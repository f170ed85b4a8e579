/*
 * Declares the student record and its table, built on TXiCX.
 */
#pragma once

#include "domaine/table.h"

struct TypeEleve {
  Cardinal Ident = 0;
};

class TXiEleve : public TXiCX<TypeEleve> {
 public:
  explicit TXiEleve(TBaseXiCX& base);
};
