/*
 * Describes how admission modes are stored now and in two earlier layouts.
 */
#include "domaine/eleves/modalite_admission.h"

// Below 6.0.99 a record was the label alone, without Ident.
TXiModaliteAdmission::TXiModaliteAdmission(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiModaliteAdmission", "MODALITEADMISSION")
                      .champ("Ident", &R::Ident)
                      .champ("Libelle", &R::Libelle, TexteCourt(60))
                      .fichier(".MAD")
                      .existeDepuis({4, 0, 6})
                      .avant({6, 0, 99}, {{"Libelle", TexteAnsi(60)}})
                      .avant({7, 0, 99}, {"Ident", {"Libelle", TexteAnsi(60)}})) {}
