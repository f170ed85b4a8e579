#include "domaine/pays.h"

TXiPays::TXiPays(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiPays", "PAYS").champ("Ident", &R::Ident).fichier(".PAY")) {}
