/*
 * Sets the display flag of one request or of a list, storing an altered copy of the article only
 * when the flag really changes.
 */
#include "services/reservations/extraction.h"

#include "domaine/base_xi.h"

void TDemandeReservation::ExtraireNumero(TBaseXiCX& base, Cardinal numero, bool estExtrait) {
  TypeDemandeReservation demande = base.DemandeReservation.Get(numero);
  if (demande.EstExtrait == estExtrait) return;
  demande.EstExtrait = estExtrait;
  base.DemandeReservation.ModifierArticle(numero, demande);
}

void TDemandeReservation::ExtraireListeNumero(TBaseXiCX& base, const TCardinalDynArray& demandes, bool estExtrait) {
  for (const Cardinal demande : demandes) ExtraireNumero(base, demande, estExtrait);
}
