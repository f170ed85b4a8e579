/*
 * Declares the table RELATIONPROGRAMMERESSOURCE, which ties a programme, a subject and a resource
 * together under an IdentRPR.
 */
#include "domaine/relationprogrammeressource.h"

// The order of the indexes counts: with the unique one as 2, the index on programme and IdentRPR
// is 4, the number the header's search passes to Lister. The same four values cannot occur twice.
TXiRelationProgrammeRessource::TXiRelationProgrammeRessource(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiRelationProgrammeRessource", "RELATIONPROGRAMMERESSOURCE")
                      .champ("Ident", &R::Ident)
                      .ref("NumeroProgramme", &R::NumeroProgramme, "TXiProgramme", Nul::Interdit)
                      .ref("NumeroMatiere", &R::NumeroMatiere, "TXiMatiere", Nul::Interdit, kOptionnelle)
                      .ref("NumeroRessource", &R::NumeroRessource, "TXiRessource", Nul::Interdit)
                      .champ("IdentRPR", &R::IdentRPR)
                      .unique({"NumeroProgramme", "NumeroMatiere", "IdentRPR", "NumeroRessource"})
                      .multiple({"NumeroRessource", "NumeroProgramme"})
                      .multiple({"NumeroProgramme", "IdentRPR"})
                      .multiple({"NumeroMatiere"})
                      .multiple({"IdentRPR"})
                      .fichier(".RPR")
                      .existeDepuis({7, 0, 0})) {}
