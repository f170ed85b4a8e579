#include "domaine/cours.h"

TXiCours::TXiCours(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiCours", "COURS").champ("Ident", &R::Ident).fichier(".CRS")) {}
