#include "domaine/ressourcecursus.h"

TXiRessourceCursus::TXiRessourceCursus(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiRessourceCursus", "RESSOURCECURSUS")
                      .champ("Ident", &R::Ident)
                      .fichier(".RCU")
                      .existeDepuis({8, 0, 0})) {}
