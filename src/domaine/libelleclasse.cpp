/*
 * Declares a full name for a class: the reference to TXiRessource may not be null and is unique,
 * while several classes may share a NomComplet.
 */
#include "domaine/libelleclasse.h"

TXiLibelleClasse::TXiLibelleClasse(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiLibelleClasse", "LIBELLECLASSE")
                      .champ("Ident", &R::Ident)
                      .ref("NumeroClasse", &R::NumeroClasse, "TXiRessource", Nul::Interdit)
                      .champ("NomComplet", &R::NomComplet)
                      .unique({"NumeroClasse"})
                      .multiple({"NomComplet"})
                      .fichier(".LCL")) {}
