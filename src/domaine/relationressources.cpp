/*
 * Declares the table RELATIONRESSOURCES, file .RLR, with Ident as its sole field.
 */
#include "domaine/relationressources.h"

TXiRelationRessources::TXiRelationRessources(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiRelationRessources", "RELATIONRESSOURCES").champ("Ident", &R::Ident).fichier(".RLR")) {
}
