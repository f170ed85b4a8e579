/*
 * Holds one article for each distinct weighting and protects the default one from deletion and
 * change.
 */
#pragma once

#include "domaine/table.h"

// How much an hour of a course counts.
struct TypePonderation {
  static constexpr Cardinal kValeurDefaut = 36000;  // an hour counts as one

  Cardinal Ident = 0;
  Cardinal Valeur = kValeurDefaut;
};

class TXiPonderation : public TXiCX<TypePonderation> {
 public:
  explicit TXiPonderation(TBaseXiCX& base);

  Cardinal NumeroArticleDeValeur(Cardinal valeur) const { return FIndexParValeur.Trouver(valeur); }

  Cardinal NumeroParDefaut() const override { return FNumeroArticleDefaut; }
  bool EstSupprimable(Cardinal numero) const override { return numero != FNumeroArticleDefaut; }
  bool EstModifiable(Cardinal numero) const override { return EstSupprimable(numero); }

  // Set by the handler of initial articles in ponderation.cpp; NumeroParDefaut and both guards
  // depend on it.
  NombreSuivi FNumeroArticleDefaut{*this};

  IndexUnique<&R::Valeur> FIndexParValeur{*this};
};
