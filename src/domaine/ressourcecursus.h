#pragma once

#include "domaine/table.h"

struct TypeRessourceCursus {
  Cardinal Ident = 0;
};

class TXiRessourceCursus : public TXiCX<TypeRessourceCursus> {
 public:
  explicit TXiRessourceCursus(TBaseXiCX& base);
};
