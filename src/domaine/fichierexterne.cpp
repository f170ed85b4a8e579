/*
 * Declares a table with Ident alone, present from version 7.0.0 on.
 */
#include "domaine/fichierexterne.h"

TXiFichierExterne::TXiFichierExterne(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiFichierExterne", "FICHIEREXTERNE")
                      .champ("Ident", &R::Ident)
                      .fichier(".SFX")
                      .existeDepuis({7, 0, 0})) {}
