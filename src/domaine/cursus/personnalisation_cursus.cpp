/*
 * Declares the table that ties a resource's curriculum to a contribution.
 */
#include "domaine/cursus/personnalisation_cursus.h"

// Both references are declared with Nul::Interdit, as an article has no content beyond this pair.
TXiPersonnalisationCursus::TXiPersonnalisationCursus(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiPersonnalisationCursus", "PERSONNALISATIONCURSUS")
                      .champ("Ident", &R::Ident)
                      .ref("NoRessourceCursus", &R::NoRessourceCursus, "TXiRessourceCursus", Nul::Interdit)
                      .ref("NoApportCursus", &R::NoApportCursus, "TXiApportCursus", Nul::Interdit)
                      .fichier(".PCU")
                      .existeDepuis({8, 0, 0})) {}
