/*
 * Declares an Ident-only table and its file, without a starting version.
 */
#include "domaine/memocours.h"

TXiMemoCours::TXiMemoCours(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiMemoCours", "MEMOCOURS").champ("Ident", &R::Ident).fichier(".MCR")) {}
