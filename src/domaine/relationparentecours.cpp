/*
 * Declares the table RELATIONPARENTECOURS, file .RPC, with Ident as its sole field.
 */
#include "domaine/relationparentecours.h"

TXiRelationParenteCours::TXiRelationParenteCours(TBaseXiCX& base)
    : TXiCX(base,
            Declare<R>("TXiRelationParenteCours", "RELATIONPARENTECOURS").champ("Ident", &R::Ident).fichier(".RPC")) {}
