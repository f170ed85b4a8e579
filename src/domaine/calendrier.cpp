#include "domaine/calendrier.h"

TXiCalendrier::TXiCalendrier(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiCalendrier", "CALENDRIER")
                      .champ("Ident", &R::Ident)
                      .champ("Libelle", &R::Libelle)
                      .champ("Calendrier", &R::Calendrier)
                      .champ("LibPeriodes", &R::LibPeriodes)
                      .champ("EstParDefaut", &R::EstParDefaut)
                      .unique({"Libelle"})
                      .multiple({"EstParDefaut"})
                      .fichier(".CAL")) {}
