#pragma once

#include "domaine/table.h"

struct TypeCopieGroupeUtilisateur {
  Cardinal Ident = 0;
};

class TXiCopieGroupeUtilisateur : public TXiCX<TypeCopieGroupeUtilisateur> {
 public:
  explicit TXiCopieGroupeUtilisateur(TBaseXiCX& base);
};
