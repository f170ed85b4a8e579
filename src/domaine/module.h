/*
 * Defines a record made of an Ident, and its table.
 */
#pragma once

#include "domaine/table.h"

struct TypeModule {
  Cardinal Ident = 0;
};

class TXiModule : public TXiCX<TypeModule> {
 public:
  explicit TXiModule(TBaseXiCX& base);
};
