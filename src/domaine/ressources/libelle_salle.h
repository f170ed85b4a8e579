#pragma once

#include "domaine/table.h"

struct TypeLibelleSalle {
  Cardinal Ident = 0, NumeroSalle = 0;
  std::string NomComplet;
};

// The full names of rooms, at most one for each.
class TXiLibelleSalle : public TXiCX<TypeLibelleSalle> {
 public:
  explicit TXiLibelleSalle(TBaseXiCX& base);

  Cardinal NumeroArticleDeSalleNumero(Cardinal salle) const { return Trouver(2, salle); }
  TCardinalDynArray NumerosArticlesDeSalleNumero(Cardinal salle) const { return Lister(2, salle); }
};
