/*
 * Keeps the professions and finds one by its label.
 */
#pragma once

#include "domaine/table.h"

// What a guardian does for a living.
struct TypeProfession {
  Cardinal Ident = 0;
  std::string Libelle;
};

class TXiProfession : public TXiCX<TypeProfession> {
 public:
  explicit TXiProfession(TBaseXiCX& base);

  Cardinal NumeroArticleDeLibelle(std::string_view libelle) const { return FIndexParLibelle.Trouver(libelle); }

  // Unique, so a label leads to at most one profession.
  IndexUnique<&R::Libelle> FIndexParLibelle{*this};
};
