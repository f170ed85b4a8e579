// Only the product's other programs use it.
#pragma once

#include "regles/planning/demandes.h"

// Which booking requests are on display. This copy of the base alone knows: nobody is told. Both throw for a number
// without request.
namespace TDemandeReservation {
void ExtraireNumero(TBaseXiCX& base, Cardinal demande, bool estExtrait);
void ExtraireListeNumero(TBaseXiCX& base, const TCardinalDynArray& demandes, bool estExtrait);
}  // namespace TDemandeReservation
