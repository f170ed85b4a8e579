#include "domaine/demandereservationressource.h"

TXiDemandeReservationRessource::TXiDemandeReservationRessource(TBaseXiCX& base)
    : TXiCX(base,
            Declare<R>("TXiDemandeReservationRessource", "DEMRESERVATIONRESSOURCE")
                .champ("Ident", &R::Ident)
                .ref("NumeroDemandeReservation", &R::NumeroDemandeReservation, "TXiDemandeReservation", Nul::Interdit)
                .ref("NumeroRessource", &R::NumeroRessource, "TXiRessource", Nul::Interdit)
                .champ("DomaineRessource", &R::DomaineRessource)
                .champ("EtatRessourceDemande", &R::EtatRessourceDemande)
                .multiple({"NumeroDemandeReservation"})
                .multiple({"NumeroRessource"})
                .fichier(".RSR")
                .existeDepuis({7, 0, 0})) {}
