#pragma once

#include "domaine/table.h"

struct TypeDemandeReservation {
  Cardinal Ident = 0;
};

class TXiDemandeReservation : public TXiCX<TypeDemandeReservation> {
 public:
  explicit TXiDemandeReservation(TBaseXiCX& base);
};
