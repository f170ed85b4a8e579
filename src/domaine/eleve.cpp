#include "domaine/eleve.h"

TXiEleve::TXiEleve(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiEleve", "ELEVE").champ("Ident", &R::Ident).fichier(".ELE")) {}
