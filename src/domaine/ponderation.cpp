#include "domaine/ponderation.h"

TXiPonderation::TXiPonderation(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiPonderation", "PONDERATION").champ("Ident", &R::Ident).fichier(".PON")) {}
