#include "domaine/sousfamille.h"

TXiSousFamille::TXiSousFamille(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiSousFamille", "SOUSFAMILLE").champ("Ident", &R::Ident).fichier(".SFM")) {}
