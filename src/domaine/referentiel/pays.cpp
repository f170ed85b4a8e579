/*
 * Describes how countries are stored, with two older layouts whose texts have bounded lengths. The
 * records before 6.0.99 have no Ident, while those before 7.0.99 do.
 */
#include "domaine/referentiel/pays.h"

TXiPays::TXiPays(TBaseXiCX& base)
    : TXiCX(base,
            Declare<R>("TXiPays", "PAYS")
                .champ("Ident", &R::Ident)
                .champ("Code", &R::Code)
                .champ("Nom", &R::Nom)
                .champ("Nationalite", &R::Nationalite)
                .fichier(".PAY")
                .avant({6, 0, 99}, {{"Code", TexteAnsi(3)}, {"Nom", TexteAnsi(30)}, {"Nationalite", TexteAnsi(30)}})
                .avant({7, 0, 99},
                       {"Ident", {"Code", TexteAnsi(3)}, {"Nom", TexteAnsi(30)}, {"Nationalite", TexteAnsi(30)}})) {}
