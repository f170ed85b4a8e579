/*
 * Declares the curriculum table with Ident as its one field.
 */
#include "domaine/cursus.h"

TXiCursus::TXiCursus(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiCursus", "CURSUS").champ("Ident", &R::Ident).fichier(".CUR")) {}
