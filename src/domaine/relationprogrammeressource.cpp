#include "domaine/relationprogrammeressource.h"

TXiRelationProgrammeRessource::TXiRelationProgrammeRessource(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiRelationProgrammeRessource", "RELATIONPROGRAMMERESSOURCE")
                      .champ("Ident", &R::Ident)
                      .fichier(".RPR")
                      .existeDepuis({7, 0, 0})) {}
