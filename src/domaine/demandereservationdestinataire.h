/*
 * A table attached to booking requests whose rows hold nothing but their Ident.
 */
#pragma once

#include "domaine/table.h"

struct TypeDemandeReservationDestinataire {
  Cardinal Ident = 0;
};

class TXiDemandeReservationDestinataire : public TXiCX<TypeDemandeReservationDestinataire> {
 public:
  explicit TXiDemandeReservationDestinataire(TBaseXiCX& base);
};
