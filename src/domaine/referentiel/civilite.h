/*
 * Declares the titles and the lookup by name. The nameless title is the default choice and can be
 * neither changed nor deleted, so other code can count on finding it.
 */
#pragma once

#include "domaine/table.h"

struct TypeCivilite {
  Cardinal Ident = 0;
  std::string Nom;  // 5 characters
};

// What stands before a name: "M.".
class TXiCivilite : public TXiCX<TypeCivilite> {
 public:
  explicit TXiCivilite(TBaseXiCX& base);

  Cardinal NumeroArticleDeNom(std::string_view nom) const { return FIndexParNom.Trouver(nom); }
  Cardinal NumeroParDefaut() const override { return FNumeroArticleVide; }
  bool EstModifiable(Cardinal numero) const override { return numero != FNumeroArticleVide; }
  bool EstSupprimable(Cardinal numero) const override { return numero != FNumeroArticleVide; }

  NombreSuivi FNumeroArticleVide{*this};  // the one without a name

  // Unique, so a name leads to one number at most.
  IndexUnique<&R::Nom> FIndexParNom{*this};
};
