/*
 * Declares the table REB, file .REB, present since 8.0.0, with Ident as its sole field.
 */
#include "domaine/relationeleveresponsable.h"

TXiRelationEleveResponsable::TXiRelationEleveResponsable(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiRelationEleveResponsable", "REB")
                      .champ("Ident", &R::Ident)
                      .fichier(".REB")
                      .existeDepuis({8, 0, 0})) {}
