#pragma once

#include "domaine/table.h"

struct TypePersonnalisationCursus {
  Cardinal Ident = 0;
};

class TXiPersonnalisationCursus : public TXiCX<TypePersonnalisationCursus> {
 public:
  explicit TXiPersonnalisationCursus(TBaseXiCX& base);
};
