/*
 * Declares a table with Ident as its one field, present from version 8.0.0 on.
 */
#include "domaine/libellematierecursus.h"

TXiLibelleMatiereCursus::TXiLibelleMatiereCursus(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiLibelleMatiereCursus", "LIBELLEMATIERECURSUS")
                      .champ("Ident", &R::Ident)
                      .fichier(".LMC")
                      .existeDepuis({8, 0, 0})) {}
