/*
 * Declares a record holding an Ident and the table class around it.
 */
#pragma once

#include "domaine/table.h"

struct TypeStatutProfesseur {
  Cardinal Ident = 0;
};

class TXiStatutProfesseur : public TXiCX<TypeStatutProfesseur> {
 public:
  explicit TXiStatutProfesseur(TBaseXiCX& base);
};
