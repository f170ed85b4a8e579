/*
 * Declares a record holding an Ident and the table class storing it.
 */
#pragma once

#include "domaine/table.h"

struct TypeSMSType {
  Cardinal Ident = 0;
};

class TXiSMSTypeCX : public TXiCX<TypeSMSType> {
 public:
  explicit TXiSMSTypeCX(TBaseXiCX& base);
};
