#pragma once

#include "domaine/table.h"

struct TypeRelationProgrammeRessource {
  Cardinal Ident = 0;
};

class TXiRelationProgrammeRessource : public TXiCX<TypeRelationProgrammeRessource> {
 public:
  explicit TXiRelationProgrammeRessource(TBaseXiCX& base);
};
