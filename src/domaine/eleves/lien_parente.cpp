/*
 * Describes how the kinds of family link are stored, an identifier and a label, since 8.0.0.
 */
#include "domaine/eleves/lien_parente.h"

TXiLienParente::TXiLienParente(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiLienParente", "LPA")
                      .champ("Ident", &R::Ident)
                      .champ("Libelle", &R::Libelle)
                      .fichier(".LPA")
                      .existeDepuis({8, 0, 0})) {}
