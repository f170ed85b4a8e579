#pragma once

#include "domaine/table.h"

struct TypeProtectionRessource {
  Cardinal Ident = 0;
};

class TXiProtectionRessource : public TXiCX<TypeProtectionRessource> {
 public:
  explicit TXiProtectionRessource(TBaseXiCX& base);
};
