/*
 * Declares how the full names of rooms are stored, with two older layouts: before 6.0.99 the room
 * is given by position and Ident is missing, before 7.0.99 both are present.
 */
#include "domaine/ressources/libelle_salle.h"

TXiLibelleSalle::TXiLibelleSalle(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiLibelleSalle", "LIBELLESALLE")
                      .champ("Ident", &R::Ident)
                      .ref("NumeroSalle", &R::NumeroSalle, "TXiRessource", Nul::Interdit)
                      .champ("NomComplet", &R::NomComplet)
                      .fichier(".LSL")
                      .avant({6, 0, 99}, {{"NumeroSalle", kParPosition}, {"NomComplet", TexteAnsi(73)}, 2})
                      .avant({7, 0, 99}, {"Ident", "NumeroSalle", {"NomComplet", TexteAnsi(73)}})) {}
