#pragma once

#include "domaine/table.h"

struct TypeCopieUtilisateur {
  Cardinal Ident = 0;
};

class TXiCopieUtilisateur : public TXiCX<TypeCopieUtilisateur> {
 public:
  explicit TXiCopieUtilisateur(TBaseXiCX& base);
};
