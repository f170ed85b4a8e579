/*
 * Declares sub-families, each bound to a family that is required; a name is unique within its
 * family, not across families.
 */
#include "domaine/sousfamille.h"

TXiSousFamille::TXiSousFamille(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiSousFamille", "SOUSFAMILLE")
                      .champ("Ident", &R::Ident)
                      .ref("NumeroFamille", &R::NumeroFamille, "TXiFamille", Nul::Interdit)
                      .champ("Nom", &R::Nom)
                      .unique({"NumeroFamille", "Nom"})
                      .fichier(".SFM")) {}
