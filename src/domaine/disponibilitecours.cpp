#include "domaine/disponibilitecours.h"

TXiDisponibiliteCours::TXiDisponibiliteCours(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiDisponibiliteCours", "DISPONIBILITECOURS").champ("Ident", &R::Ident).fichier(".ICR")) {
}
