/*
 * Defines a record made of an Ident, and its table.
 */
#pragma once

#include "domaine/table.h"

struct TypeLettreEnvoyee {
  Cardinal Ident = 0;
};

class TXiLettreEnvoyeeCX : public TXiCX<TypeLettreEnvoyee> {
 public:
  explicit TXiLettreEnvoyeeCX(TBaseXiCX& base);
};
