#include "domaine/programmecontenu.h"

TXiProgrammeContenu::TXiProgrammeContenu(TBaseXiCX& base)
    : TXiCX(
          base,
          Declare<R>("TXiProgrammeContenu", "CTN").champ("Ident", &R::Ident).fichier(".CTN").existeDepuis({7, 0, 0})) {}
