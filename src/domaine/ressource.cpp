/*
 * Declares the resource table here with Ident as its only field.
 */
#include "domaine/ressource.h"

TXiRessource::TXiRessource(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiRessource", "RESSOURCE").champ("Ident", &R::Ident).fichier(".RES")) {}
