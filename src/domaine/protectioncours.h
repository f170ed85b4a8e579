#pragma once

#include "domaine/table.h"

struct TypeProtectionCours {
  Cardinal Ident = 0;
};

class TXiProtectionCours : public TXiCX<TypeProtectionCours> {
 public:
  explicit TXiProtectionCours(TBaseXiCX& base);
};
