#pragma once

#include "domaine/table.h"

struct TypeJourFerie {
  Cardinal Ident = 0;
  TDateTime DateDebut, DateFin;
};

// Public holidays, as periods of which no two begin at the same time.
class TXiJourFerie : public TXiCX<TypeJourFerie> {
 public:
  explicit TXiJourFerie(TBaseXiCX& base);

  Cardinal NumeroArticleDeDateDebut(TDateTime debut) const { return FIndexParDateDebut.Trouver(debut); }

  IndexUnique<&R::DateDebut> FIndexParDateDebut{*this};
  IndexMultiple<&R::DateFin> FIndexParDateFin{*this};
};
