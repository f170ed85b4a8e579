/*
 * Declares the table TXiDemandeReservationDestinataire to the base, with its Ident, its file
 * suffix and its first version.
 */
#include "domaine/demandereservationdestinataire.h"

TXiDemandeReservationDestinataire::TXiDemandeReservationDestinataire(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiDemandeReservationDestinataire", "DEMRESERVATIONDESTINATAIRE")
                      .champ("Ident", &R::Ident)
                      .fichier(".RSD")
                      .existeDepuis({7, 0, 0})) {}
