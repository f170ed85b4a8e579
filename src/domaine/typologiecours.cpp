#include "domaine/typologiecours.h"

TXiTypologieCours::TXiTypologieCours(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiTypologieCours", "TYPOLOGIECOURS").champ("Ident", &R::Ident).fichier(".TYP")) {}
