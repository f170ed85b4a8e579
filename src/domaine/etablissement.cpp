/*
 * Declares a table with Ident as its one field, present from version 7.0.0 on.
 */
#include "domaine/etablissement.h"

TXiEtablissement::TXiEtablissement(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiEtablissement", "ETABLISSEMENT")
                      .champ("Ident", &R::Ident)
                      .fichier("ETABLISSEMENT")
                      .existeDepuis({7, 0, 0})) {}
