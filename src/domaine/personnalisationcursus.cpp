#include "domaine/personnalisationcursus.h"

TXiPersonnalisationCursus::TXiPersonnalisationCursus(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiPersonnalisationCursus", "PERSONNALISATIONCURSUS")
                      .champ("Ident", &R::Ident)
                      .fichier(".PCU")
                      .existeDepuis({8, 0, 0})) {}
