#pragma once

#include "domaine/table.h"

// One item of a programme, for so many sessions.
struct TypeProgrammeContenu {
  Cardinal Ident = 0, NoProgramme = 0;
  std::string Nom, Description;
  Integer NbSeance = 0, NoOrdre = 0;
};

class TXiProgrammeContenu : public TXiCX<TypeProgrammeContenu> {
 public:
  explicit TXiProgrammeContenu(TBaseXiCX& base);

  Cardinal NumeroArticleDeNoProgrammeEtNom(Cardinal programme, std::string_view nom) const {
    return Trouver(2, programme, nom);
  }
  // By rank.
  TCardinalDynArray NumerosArticlesDeProgrammeNumero(Cardinal programme) const { return Lister(3, programme); }
};
