#include "domaine/calendrier.h"

TXiCalendrier::TXiCalendrier(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiCalendrier", "CALENDRIER").champ("Ident", &R::Ident).fichier(".CAL")) {}
