/*
 * Keeps the admission modes and finds one by its label.
 */
#pragma once

#include "domaine/table.h"

// How a student was admitted.
struct TypeModaliteAdmission {
  Cardinal Ident = 0;
  std::string Libelle;  // 60 characters
};

class TXiModaliteAdmission : public TXiCX<TypeModaliteAdmission> {
 public:
  explicit TXiModaliteAdmission(TBaseXiCX& base);

  Cardinal NumeroArticleDeLibelle(std::string_view libelle) const { return FIndexParLibelle.Trouver(libelle); }

  // Unique, so a label leads to at most one admission mode.
  IndexUnique<&R::Libelle> FIndexParLibelle{*this};
};
