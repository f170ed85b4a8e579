/*
 * Declares a table with its own .APC file that exists since 8.0.0.
 */
#include "domaine/apportcursus.h"

TXiApportCursus::TXiApportCursus(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiApportCursus", "APPORTCURSUS")
                      .champ("Ident", &R::Ident)
                      .fichier(".APC")
                      .existeDepuis({8, 0, 0})) {}
