#pragma once

#include "domaine/table.h"

struct TypeRessourceCursus {
  Cardinal Ident = 0, NumeroRessource = 0, NumeroCursus = 0;
  Cardinal NumeroCalendrier = 0, PeriodeCalendrier = 0;  // from 0
};

// The curricula that resources follow, each during a period of a calendar.
class TXiRessourceCursus : public TXiCX<TypeRessourceCursus> {
 public:
  explicit TXiRessourceCursus(TBaseXiCX& base);
};
