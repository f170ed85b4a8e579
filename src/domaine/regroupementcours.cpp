/*
 * Declares the table REGROUPEMENTCOURS, file .RGC, with Ident as its sole field.
 */
#include "domaine/regroupementcours.h"

TXiRegroupementCours::TXiRegroupementCours(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiRegroupementCours", "REGROUPEMENTCOURS").champ("Ident", &R::Ident).fichier(".RGC")) {}
