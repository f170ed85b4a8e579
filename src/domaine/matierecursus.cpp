/*
 * Declares an Ident-only table and its file, present from version 8.0.0 on.
 */
#include "domaine/matierecursus.h"

TXiMatiereCursus::TXiMatiereCursus(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiMatiereCursus", "MATIERECURSUS")
                      .champ("Ident", &R::Ident)
                      .fichier(".MCU")
                      .existeDepuis({8, 0, 0})) {}
