/*
 * Keeps the family situations and finds one by its label, through an index that takes each label
 * as unique.
 */
#pragma once

#include "domaine/table.h"

// The family situation of a guardian.
struct TypeSituation {
  Cardinal Ident = 0;
  std::string Libelle;
};

class TXiSituation : public TXiCX<TypeSituation> {
 public:
  explicit TXiSituation(TBaseXiCX& base);

  Cardinal NumeroArticleDeLibelle(std::string_view libelle) const { return FIndexParLibelle.Trouver(libelle); }

  IndexUnique<&R::Libelle> FIndexParLibelle{*this};
};
