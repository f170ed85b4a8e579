/*
 * Declares how the links between booking requests and sub-families are stored. Both references are
 * mandatory, the file exists since 7.0.0, and data older than 7.0.99 is described by a field list
 * of its own.
 */
#include "domaine/reservations/demande_reservation_sous_famille.h"

TXiDemandeReservationSousFamille::TXiDemandeReservationSousFamille(TBaseXiCX& base)
    : TXiCX(base,
            Declare<R>("TXiDemandeReservationSousFamille", "DEMRESERVATIONFAMILLE")
                .champ("Ident", &R::Ident)
                .ref("NumeroDemandeReservation", &R::NumeroDemandeReservation, "TXiDemandeReservation", Nul::Interdit)
                .ref("NumeroSousFamille", &R::NumeroSousFamille, "TXiSousFamille", Nul::Interdit)
                .fichier(".RSF")
                .existeDepuis({7, 0, 0})
                .avant({7, 0, 99}, {4, "Ident", "NumeroDemandeReservation", "NumeroSousFamille"})) {}
