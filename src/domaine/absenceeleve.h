/*
 * A table whose records hold nothing but their own Ident.
 */
#pragma once

#include "domaine/table.h"

struct TypeAbsenceEleve {
  Cardinal Ident = 0;
};

class TXiAbsenceEleve : public TXiCX<TypeAbsenceEleve> {
 public:
  explicit TXiAbsenceEleve(TBaseXiCX& base);
};
