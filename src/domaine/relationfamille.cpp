#include "domaine/relationfamille.h"

TXiRelationFamille::TXiRelationFamille(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiRelationFamille", "RELATIONFAMILLE").champ("Ident", &R::Ident).fichier(".RFM")) {}
