#include "domaine/programme.h"

TXiProgramme::TXiProgramme(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiProgramme", "PRO")
                      .champ("Ident", &R::Ident)
                      .champ("Nom", &R::Nom)
                      .ref("NoRessource", &R::NoRessource, "TXiRessource", Nul::Interdit)
                      .champ("EstDeploye", &R::EstDeploye)
                      .unique({"NoRessource", "Nom"})
                      .fichier(".PRO")
                      .existeDepuis({7, 0, 0})) {}
