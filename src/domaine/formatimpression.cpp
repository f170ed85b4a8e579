/*
 * Declares an Ident-only table, present from version 7.0.0 on.
 */
#include "domaine/formatimpression.h"

TXiFormatImpression::TXiFormatImpression(TBaseXiCX& base)
    : TXiCX(
          base,
          Declare<R>("TXiFormatImpression", "FIM").champ("Ident", &R::Ident).fichier(".FIM").existeDepuis({7, 0, 0})) {}
