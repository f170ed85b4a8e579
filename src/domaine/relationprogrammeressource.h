#pragma once

#include "domaine/table.h"

// A programme serves to teach a subject to some resources: one relation for each, with the same IdentRPR.
struct TypeRelationProgrammeRessource {
  Cardinal Ident = 0, NumeroProgramme = 0, NumeroMatiere = 0, NumeroRessource = 0;
  Cardinal IdentRPR = 0;  // a number, not the Ident of an article
};

class TXiRelationProgrammeRessource : public TXiCX<TypeRelationProgrammeRessource> {
 public:
  explicit TXiRelationProgrammeRessource(TBaseXiCX& base);

  // By IdentRPR.
  TCardinalDynArray NumerosArticlesDeProgrammeNumero(Cardinal programme) const { return Lister(4, programme); }
};
