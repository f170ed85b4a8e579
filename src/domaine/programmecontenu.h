#pragma once

#include "domaine/table.h"

struct TypeProgrammeContenu {
  Cardinal Ident = 0;
};

class TXiProgrammeContenu : public TXiCX<TypeProgrammeContenu> {
 public:
  explicit TXiProgrammeContenu(TBaseXiCX& base);
};
