/*
 * Declares an Ident-only table and its file, without a starting version.
 */
#include "domaine/jourferie.h"

TXiJourFerie::TXiJourFerie(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiJourFerie", "JOURFERIE").champ("Ident", &R::Ident).fichier(".JRF")) {}
