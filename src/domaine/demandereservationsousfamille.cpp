/*
 * Declares the table TXiDemandeReservationSousFamille to the base, with its Ident, file suffix and
 * first version.
 */
#include "domaine/demandereservationsousfamille.h"

TXiDemandeReservationSousFamille::TXiDemandeReservationSousFamille(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiDemandeReservationSousFamille", "DEMRESERVATIONFAMILLE")
                      .champ("Ident", &R::Ident)
                      .fichier(".RSF")
                      .existeDepuis({7, 0, 0})) {}
