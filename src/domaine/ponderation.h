#pragma once

#include "domaine/table.h"

struct TypePonderation {
  Cardinal Ident = 0;
};

class TXiPonderation : public TXiCX<TypePonderation> {
 public:
  explicit TXiPonderation(TBaseXiCX& base);
};
