/*
 * Declares the storage of the links between resources and curricula, which may also name a
 * calendar and a period in it.
 */
#include "domaine/ressourcecursus.h"

// Only the calendar may be absent. The period isn't part of the unique key, so a resource can't
// have the same curriculum twice, even for two periods.
TXiRessourceCursus::TXiRessourceCursus(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiRessourceCursus", "RESSOURCECURSUS")
                      .champ("Ident", &R::Ident)
                      .ref("NumeroRessource", &R::NumeroRessource, "TXiRessource", Nul::Interdit)
                      .ref("NumeroCursus", &R::NumeroCursus, "TXiCursus", Nul::Interdit)
                      .ref("NumeroCalendrier", &R::NumeroCalendrier, "TXiCalendrier", Nul::Autorise)
                      .champ("PeriodeCalendrier", &R::PeriodeCalendrier)
                      .unique({"NumeroRessource", "NumeroCursus"})
                      .multiple({"NumeroRessource"})
                      .multiple({"NumeroRessource", "PeriodeCalendrier"})
                      .fichier(".RCU")
                      .existeDepuis({8, 0, 0})) {}
