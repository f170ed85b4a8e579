#pragma once

#include "domaine/table.h"

struct TypeProgramme {
  Cardinal Ident = 0;
};

class TXiProgramme : public TXiCX<TypeProgramme> {
 public:
  explicit TXiProgramme(TBaseXiCX& base);
};
