#pragma once

#include "domaine/table.h"

// A town.
struct TypeLieu {
  Cardinal Ident = 0;
  Cardinal NumeroPays = 0;
  std::string Libelle;
};

class TXiLieu : public TXiCX<TypeLieu> {
 public:
  explicit TXiLieu(TBaseXiCX& base);

  Cardinal NumeroArticleDeLibelle(std::string_view libelle) const { return Trouver(3, libelle); }
  TCardinalDynArray NumerosArticlesDePaysNumero(Cardinal pays) const { return Lister(2, pays); }
};
