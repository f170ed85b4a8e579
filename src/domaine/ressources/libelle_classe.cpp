/*
 * Declares how the full names of classes are stored, with two older layouts: before 6.0.99 without
 * Ident and with the class given by position, then before 7.0.99 with both numbers stored.
 */
#include "domaine/ressources/libelle_classe.h"

TXiLibelleClasse::TXiLibelleClasse(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiLibelleClasse", "LIBELLECLASSE")
                      .champ("Ident", &R::Ident)
                      .ref("NumeroClasse", &R::NumeroClasse, "TXiRessource", Nul::Interdit)
                      .champ("NomComplet", &R::NomComplet)
                      .fichier(".LCL")
                      .avant({6, 0, 99}, {{"NumeroClasse", kParPosition}, {"NomComplet", TexteAnsi(73)}, 2})
                      .avant({7, 0, 99}, {"Ident", "NumeroClasse", {"NomComplet", TexteAnsi(73)}})) {}
