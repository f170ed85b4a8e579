/*
 * Declares a table whose one field is Ident, present from version 7.0.0 on.
 */
#include "domaine/genreetablissement.h"

TXiGenreEtablissement::TXiGenreEtablissement(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiGenreEtablissement", "GENREETABLISSEMENT")
                      .champ("Ident", &R::Ident)
                      .fichier("GENREETABLISSEMENT")
                      .existeDepuis({7, 0, 0})) {}
