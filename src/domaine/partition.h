#pragma once

#include "domaine/table.h"

struct TypePartition {
  Cardinal Ident = 0;
};

class TXiPartition : public TXiCX<TypePartition> {
 public:
  explicit TXiPartition(TBaseXiCX& base);
};
