#include "domaine/libellesalle.h"

TXiLibelleSalle::TXiLibelleSalle(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiLibelleSalle", "LIBELLESALLE").champ("Ident", &R::Ident).fichier(".LSL")) {}
