#pragma once

#include "domaine/table.h"

struct TypeProvince {
  Cardinal Ident = 0;
};

class TXiProvince : public TXiCX<TypeProvince> {
 public:
  explicit TXiProvince(TBaseXiCX& base);
};
