/*
 * A table attached to booking requests whose rows hold just their Ident.
 */
#pragma once

#include "domaine/table.h"

struct TypeDemandeReservationSousFamille {
  Cardinal Ident = 0;
};

class TXiDemandeReservationSousFamille : public TXiCX<TypeDemandeReservationSousFamille> {
 public:
  explicit TXiDemandeReservationSousFamille(TBaseXiCX& base);
};
