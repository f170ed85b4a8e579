#pragma once

#include "domaine/table.h"

// What a guardian is to a student: "Mère".
struct TypeLienParente {
  Cardinal Ident = 0;
  std::string Libelle;
};

class TXiLienParente : public TXiCX<TypeLienParente> {
 public:
  explicit TXiLienParente(TBaseXiCX& base);

  Cardinal NumeroArticleDeLibelle(std::string_view libelle) const { return FIndexParLibelle.Trouver(libelle); }

  IndexUnique<&R::Libelle> FIndexParLibelle{*this};
};
