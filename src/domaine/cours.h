#pragma once

#include "domaine/table.h"

struct TypeCours {
  Cardinal Ident = 0;
};

class TXiCours : public TXiCX<TypeCours> {
 public:
  explicit TXiCours(TBaseXiCX& base);
};
