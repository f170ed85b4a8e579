/*
 * Declares an Ident-only table and its file, without a starting version.
 */
#include "domaine/lieu.h"

TXiLieu::TXiLieu(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiLieu", "LIEU").champ("Ident", &R::Ident).fichier(".LIE")) {}
