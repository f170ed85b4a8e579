#pragma once

#include "domaine/table.h"

struct TypeRelationFamille {
  Cardinal Ident = 0;
};

class TXiRelationFamille : public TXiCX<TypeRelationFamille> {
 public:
  explicit TXiRelationFamille(TBaseXiCX& base);
};
