/*
 * Declares an Ident-only table from version 7.0.0 on, naming no file.
 */
#include "domaine/lettretype.h"

TXiLettreTypeCX::TXiLettreTypeCX(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiLettreTypeCX", "LETTRETYPE").champ("Ident", &R::Ident).existeDepuis({7, 0, 0})) {}
