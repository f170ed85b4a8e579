/*
 * Declares a full name for a room: the reference to TXiRessource may not be null and is unique,
 * while several rooms may share a NomComplet.
 */
#include "domaine/libellesalle.h"

TXiLibelleSalle::TXiLibelleSalle(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiLibelleSalle", "LIBELLESALLE")
                      .champ("Ident", &R::Ident)
                      .ref("NumeroSalle", &R::NumeroSalle, "TXiRessource", Nul::Interdit)
                      .champ("NomComplet", &R::NomComplet)
                      .unique({"NumeroSalle"})
                      .multiple({"NomComplet"})
                      .fichier(".LSL")) {}
