/*
 * Declares the table RELATIONCOURS, file .RLC, with Ident as its sole field.
 */
#include "domaine/relationcours.h"

TXiRelationCours::TXiRelationCours(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiRelationCours", "RELATIONCOURS").champ("Ident", &R::Ident).fichier(".RLC")) {}
