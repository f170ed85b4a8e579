/*
 * Keeps the full names of rooms apart from the resources, and finds them by room or by name.
 */
#pragma once

#include "domaine/table.h"

struct TypeLibelleSalle {
  Cardinal Ident = 0, NumeroSalle = 0;
  std::string NomComplet;
};

// The full names of rooms, at most one for each.
class TXiLibelleSalle : public TXiCX<TypeLibelleSalle> {
 public:
  explicit TXiLibelleSalle(TBaseXiCX& base);

  Cardinal NumeroArticleDeSalleNumero(Cardinal salle) const { return FIndexParSalle.Trouver(salle); }
  // Holds one number at most, because the index by room is unique.
  TCardinalDynArray NumerosArticlesDeSalleNumero(Cardinal salle) const { return FIndexParSalle.Lister(salle); }

  IndexUnique<&R::NumeroSalle> FIndexParSalle{*this};
  // Several rooms may share a full name, so this one can't be unique.
  IndexMultiple<&R::NomComplet> FIndexParLibelle{*this};
};
