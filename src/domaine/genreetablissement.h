/*
 * Defines a record made of an Ident, and its table.
 */
#pragma once

#include "domaine/table.h"

struct TypeGenreEtablissement {
  Cardinal Ident = 0;
};

class TXiGenreEtablissement : public TXiCX<TypeGenreEtablissement> {
 public:
  explicit TXiGenreEtablissement(TBaseXiCX& base);
};
