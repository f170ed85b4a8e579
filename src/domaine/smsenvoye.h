/*
 * Declares a record holding an Ident and the table class over it.
 */
#pragma once

#include "domaine/table.h"

struct TypeSMSEnvoye {
  Cardinal Ident = 0;
};

class TXiSMSEnvoyeCX : public TXiCX<TypeSMSEnvoye> {
 public:
  explicit TXiSMSEnvoyeCX(TBaseXiCX& base);
};
