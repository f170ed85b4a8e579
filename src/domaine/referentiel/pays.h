/*
 * Declares countries, found by name or by nationality, which are both unique. The index by code is
 * a multiple one, so a code may lead to several countries.
 */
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

  Cardinal NumeroArticleDeNom(std::string_view nom) const { return FIndexParNom.Trouver(nom); }
  Cardinal NumeroArticleDeNationalite(std::string_view nationalite) const {
    return FIndexParNationalite.Trouver(nationalite);
  }

  IndexMultiple<&R::Code> FIndexParCode{*this};
  IndexUnique<&R::Nom> FIndexParNom{*this};
  IndexUnique<&R::Nationalite> FIndexParNationalite{*this};
};
