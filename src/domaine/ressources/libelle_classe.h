/*
 * Keeps the full names of classes apart from the resources, and finds them by class or by name.
 */
#pragma once

#include "domaine/table.h"

struct TypeLibelleClasse {
  Cardinal Ident = 0, NumeroClasse = 0;
  std::string NomComplet;
};

// The full names of classes, at most one for each.
class TXiLibelleClasse : public TXiCX<TypeLibelleClasse> {
 public:
  explicit TXiLibelleClasse(TBaseXiCX& base);

  Cardinal NumeroArticleDeClasseNumero(Cardinal classe) const { return FIndexParClasse.Trouver(classe); }
  // A list for callers that expect one; the unique index limits it to one article.
  TCardinalDynArray NumerosArticlesDeClasseNumero(Cardinal classe) const { return FIndexParClasse.Lister(classe); }

  IndexUnique<&R::NumeroClasse> FIndexParClasse{*this};
  // Not unique, as two classes may bear the same full name.
  IndexMultiple<&R::NomComplet> FIndexParLibelle{*this};
};
