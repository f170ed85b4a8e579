#include "domaine/programme.h"

TXiProgramme::TXiProgramme(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiProgramme", "PRO").champ("Ident", &R::Ident).fichier(".PRO").existeDepuis({7, 0, 0})) {
}
