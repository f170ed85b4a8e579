/*
 * Declares an Ident-only table from version 8.0.5 on, naming no file.
 */
#include "domaine/modelecours.h"

TXiModeleCours::TXiModeleCours(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiModeleCours", "MODELECOURS").champ("Ident", &R::Ident).existeDepuis({8, 0, 5})) {}
