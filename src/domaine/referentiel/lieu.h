/*
 * Declares towns, found by label or listed by country. The label index is unique, so two countries
 * cannot both have a town of the same label.
 */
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

  Cardinal NumeroArticleDeLibelle(std::string_view libelle) const { return FIndexParLibelle.Trouver(libelle); }
  TCardinalDynArray NumerosArticlesDePaysNumero(Cardinal pays) const { return FIndexParPays.Lister(pays); }

  IndexMultiple<&R::NumeroPays> FIndexParPays{*this};
  IndexUnique<&R::Libelle> FIndexParLibelle{*this};
};
