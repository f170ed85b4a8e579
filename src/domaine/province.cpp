#include "domaine/province.h"

TXiProvince::TXiProvince(TBaseXiCX& base)
    : TXiCX(base,
            Declare<R>("TXiProvince", "PROVINCE").champ("Ident", &R::Ident).fichier(".PRV").existeDepuis({8, 0, 5})) {}
