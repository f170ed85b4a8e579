/*
 * Declares the fields of a family, with Nom as a unique key for lookups by name.
 */
#include "domaine/famille.h"

TXiFamille::TXiFamille(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiFamille", "FAMILLE")
                      .champ("Ident", &R::Ident)
                      .champ("Genres", &R::Genres)
                      .champ("Nom", &R::Nom)
                      .unique({"Nom"})
                      .fichier(".FMR")) {}
