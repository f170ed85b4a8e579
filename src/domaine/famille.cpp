#include "domaine/famille.h"

TXiFamille::TXiFamille(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiFamille", "FAMILLE").champ("Ident", &R::Ident).fichier(".FMR")) {}
