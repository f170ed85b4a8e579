#include "domaine/civilite.h"

TXiCivilite::TXiCivilite(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiCivilite", "CIVILITE").champ("Ident", &R::Ident).fichier(".CIV")) {}
