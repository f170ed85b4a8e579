/*
 * Declares the table RELATIONFAMILLE, its references and its five indexes.
 */
#include "domaine/relationfamille.h"

// The order of the indexes counts, because the header's searches name them by number: with the
// unique one as 2, family-kind-element is 4 and element-kind is 6. Moving one shifts these
// numbers. GenreFamille picks the table NumeroElement refers to, so the list of tables must follow
// the order of that enumeration.
TXiRelationFamille::TXiRelationFamille(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiRelationFamille", "RELATIONFAMILLE")
                      .champ("Ident", &R::Ident)
                      .refGenre("NumeroElement", &R::NumeroElement, "GenreFamille",
                                {"TXiMatiere", "TXiRessource", "TXiRessource", "TXiEleve", "TXiRessource", "TXiCursus",
                                 "TXiModule"},
                                Nul::Interdit)
                      .champ("GenreFamille", &R::GenreFamille)
                      .ref("NumeroFamille", &R::NumeroFamille, "TXiFamille", Nul::Interdit)
                      .ref("NumeroSousFamille", &R::NumeroSousFamille, "TXiSousFamille", Nul::Interdit)
                      .unique({"NumeroElement", "NumeroFamille", "GenreFamille", "NumeroSousFamille"})
                      .multiple({"NumeroFamille", "NumeroElement"})
                      .multiple({"NumeroFamille", "GenreFamille", "NumeroElement"})
                      .multiple({"NumeroFamille", "NumeroSousFamille"})
                      .multiple({"NumeroElement", "GenreFamille"})
                      .fichier(".RFM")) {}
