#pragma once

#include "domaine/table.h"

struct TypeDemandeReservationRessource {
  Cardinal Ident = 0;
};

class TXiDemandeReservationRessource : public TXiCX<TypeDemandeReservationRessource> {
 public:
  explicit TXiDemandeReservationRessource(TBaseXiCX& base);
};
