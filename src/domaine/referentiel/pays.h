#pragma once

#include "domaine/table.h"

struct TypePays {
  Cardinal Ident = 0;
  std::string Code, Nom;
  std::string Nationalite;  // its adjective
};

class TXiPays : public TXiCX<TypePays> {
 public:
  explicit TXiPays(TBaseXiCX& base);

  Cardinal NumeroArticleDeNom(std::string_view nom) const { return Trouver(3, nom); }
  Cardinal NumeroArticleDeNationalite(std::string_view nationalite) const { return Trouver(4, nationalite); }
};
