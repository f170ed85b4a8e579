#pragma once

#include "domaine/table.h"

struct TypeProtectionModeleCours {
  Cardinal Ident = 0;
};

class TXiProtectionModeleCours : public TXiCX<TypeProtectionModeleCours> {
 public:
  explicit TXiProtectionModeleCours(TBaseXiCX& base);
};
