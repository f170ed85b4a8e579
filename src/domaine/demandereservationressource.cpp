#include "domaine/demandereservationressource.h"

TXiDemandeReservationRessource::TXiDemandeReservationRessource(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiDemandeReservationRessource", "DEMRESERVATIONRESSOURCE")
                      .champ("Ident", &R::Ident)
                      .fichier(".RSR")
                      .existeDepuis({7, 0, 0})) {}
