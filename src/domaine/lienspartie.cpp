/*
 * Declares an Ident-only table and its file, present from version 5.0.0 on.
 */
#include "domaine/lienspartie.h"

TXiLiensPartie::TXiLiensPartie(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiLiensPartie", "LIENSPARTIE")
                      .champ("Ident", &R::Ident)
                      .fichier(".LPP")
                      .existeDepuis({5, 0, 0})) {}
