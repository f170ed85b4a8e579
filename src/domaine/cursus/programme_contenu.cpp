/*
 * Declares the table of the items that make up a programme, each with a name, a description, a
 * number of sessions and a rank.
 */
#include "domaine/cursus/programme_contenu.h"

// The table exists since 7.0.0, so the old layout serves from there up to, but not including,
// 7.0.99. It has ANSI texts and two unused bytes before NbSeance.
TXiProgrammeContenu::TXiProgrammeContenu(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiProgrammeContenu", "CTN")
                      .champ("Ident", &R::Ident)
                      .ref("NoProgramme", &R::NoProgramme, "TXiProgramme", Nul::Interdit)
                      .champ("Nom", &R::Nom)
                      .champ("Description", &R::Description)
                      .champ("NbSeance", &R::NbSeance)
                      .champ("NoOrdre", &R::NoOrdre)
                      .fichier(".CTN")
                      .existeDepuis({7, 0, 0})
                      .avant({7, 0, 99}, {"Ident",
                                          "NoProgramme",
                                          {"Nom", TexteAnsi(20)},
                                          {"Description", TexteAnsi(80)},
                                          2,
                                          "NbSeance",
                                          "NoOrdre"})) {}
