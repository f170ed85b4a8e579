#include "domaine/site.h"

TXiSite::TXiSite(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiSite", "SITE").champ("Ident", &R::Ident).fichier(".SIT").existeDepuis({5, 0, 0})) {}
