#include "domaine/libelleclasse.h"

TXiLibelleClasse::TXiLibelleClasse(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiLibelleClasse", "LIBELLECLASSE").champ("Ident", &R::Ident).fichier(".LCL")) {}
