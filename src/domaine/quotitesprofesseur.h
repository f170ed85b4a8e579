/*
 * Declares a table whose record holds nothing but its number.
 */
#pragma once

#include "domaine/table.h"

struct TypeQuotitesProfesseur {
  Cardinal Ident = 0;
};

class TXiQuotitesProfesseur : public TXiCX<TypeQuotitesProfesseur> {
 public:
  explicit TXiQuotitesProfesseur(TBaseXiCX& base);
};
