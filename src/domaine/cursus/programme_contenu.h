/*
 * Defines the items of a programme, found by name or listed by rank.
 */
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
    return FIndexParNoProgrammeEtNom.Trouver(programme, nom);
  }
  // By rank.
  TCardinalDynArray NumerosArticlesDeProgrammeNumero(Cardinal programme) const {
    return FIndexParNoProgrammeEtNoOrdre.Lister(programme);
  }

  // A name may occur once in a programme, but again in another one.
  IndexUnique<&R::NoProgramme, &R::Nom> FIndexParNoProgrammeEtNom{*this};
  // Not unique, so two items may share a rank, for instance while they are being reordered.
  IndexMultiple<&R::NoProgramme, &R::NoOrdre> FIndexParNoProgrammeEtNoOrdre{*this};
};
