#include "domaine/ponderation.h"

TXiPonderation::TXiPonderation(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiPonderation", "PONDERATION")
                      .champ("Ident", &R::Ident)
                      .champ("Valeur", &R::Valeur)
                      .unique({"Valeur"})
                      .fichier(".PON")) {}
