/*
 * Declares an Ident-only table and its file, without a starting version.
 */
#include "domaine/matiere.h"

TXiMatiere::TXiMatiere(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiMatiere", "MATIERE").champ("Ident", &R::Ident).fichier(".MAT")) {}
