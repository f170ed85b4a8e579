/*
 * Declares the table of booking requests to the base, with its Ident, its file and first version.
 */
#include "domaine/demandereservation.h"

TXiDemandeReservation::TXiDemandeReservation(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiDemandeReservation", "DEMRESERVATION")
                      .champ("Ident", &R::Ident)
                      .fichier(".RSA")
                      .existeDepuis({7, 0, 0})) {}
