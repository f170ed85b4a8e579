/*
 * Describes how towns are stored, with an optional country. The oldest layout has the label before
 * the country and no Ident, so the layouts cannot be interchanged.
 */
#include "domaine/referentiel/lieu.h"

TXiLieu::TXiLieu(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiLieu", "LIEU")
                      .champ("Ident", &R::Ident)
                      .ref("NumeroPays", &R::NumeroPays, "TXiPays", Nul::Autorise)
                      .champ("Libelle", &R::Libelle)
                      .fichier(".LIE")
                      .avant({6, 0, 99}, {{"Libelle", TexteAnsi(30)}, 1, {"NumeroPays", kParPosition}})
                      .avant({7, 0, 99}, {"Ident", "NumeroPays", {"Libelle", TexteAnsi(30)}})) {}
