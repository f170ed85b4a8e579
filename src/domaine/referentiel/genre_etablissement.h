#pragma once

#include "domaine/table.h"

// A kind of school: a university, a training centre...
struct TypeGenreEtablissement {
  Cardinal Ident = 0;
  std::string Libelle;
};

class TXiGenreEtablissement : public TXiCX<TypeGenreEtablissement> {
 public:
  explicit TXiGenreEtablissement(TBaseXiCX& base);

  Cardinal NumeroArticleDeLibelle(std::string_view libelle) const { return FIndexParLibelle.Trouver(libelle); }

  bool EstSupprimable(Cardinal numero) const override { return numero != FNumeroArticleVide; }
  bool EstModifiable(Cardinal numero) const override { return EstSupprimable(numero); }

  NombreSuivi FNumeroArticleVide{*this};  // the kind without label, of schools that have none

  IndexUnique<&R::Libelle> FIndexParLibelle{*this};
};
