/*
 * Declares the table of subject names in curricula, with their credits.
 */
#include "domaine/cursus/libelle_matiere_cursus.h"

// Below 8.0.5 the credits are a four-byte integer, so a stored 3 is read as 3.0.
TXiLibelleMatiereCursus::TXiLibelleMatiereCursus(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiLibelleMatiereCursus", "LIBELLEMATIERECURSUS")
                      .champ("Ident", &R::Ident)
                      .champ("Libelle", &R::Libelle)
                      .champ("ECTS", &R::ECTS)
                      .fichier(".LMC")
                      .existeDepuis({8, 0, 0})
                      .avant({8, 0, 5}, {"Ident", "Libelle", {4, LireECTSEntiers<R>}})) {}
