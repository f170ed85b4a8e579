/*
 * Declares the table RELATIONMATIERE, file .RLM, with Ident as its sole field.
 */
#include "domaine/relationmatieres.h"

TXiRelationMatieres::TXiRelationMatieres(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiRelationMatieres", "RELATIONMATIERE").champ("Ident", &R::Ident).fichier(".RLM")) {}
