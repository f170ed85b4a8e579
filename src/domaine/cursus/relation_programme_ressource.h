/*
 * Defines who is taught what with a programme. Resources that are taught the same subject together
 * share an IdentRPR, and a programme can have several such groups. The indexes serve searches by
 * programme, resource or subject.
 */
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

  // The order is programme, subject, IdentRPR, resource, unlike the method's name; all are
  // Cardinal, so the compiler does not notice a swap.
  Cardinal NumeroArticleDeProgrammeRessourceEtMatiere(Cardinal programme, Cardinal matiere, Cardinal identRPR,
                                                      Cardinal ressource) const {
    return FIndexParProgrammeRessourceEtMatiere.Trouver(programme, matiere, identRPR, ressource);
  }
  // By IdentRPR.
  TCardinalDynArray NumerosArticlesDeProgrammeNumero(Cardinal programme) const {
    return FIndexParProgrammeEtIdent.Lister(programme);
  }
  // By programme.
  TCardinalDynArray NumerosArticlesDeRessourceNumero(Cardinal ressource) const {
    return FIndexParRessourceEtProgramme.Lister(ressource);
  }
  TCardinalDynArray NumerosArticlesDeMatiereNumero(Cardinal matiere) const { return FIndexParMatiere.Lister(matiere); }

  // The same resource may have the same programme and subject again under another IdentRPR.
  IndexUnique<&R::NumeroProgramme, &R::NumeroMatiere, &R::IdentRPR, &R::NumeroRessource>
      FIndexParProgrammeRessourceEtMatiere{*this};
  IndexMultiple<&R::NumeroRessource, &R::NumeroProgramme> FIndexParRessourceEtProgramme{*this};
  IndexMultiple<&R::NumeroProgramme, &R::IdentRPR> FIndexParProgrammeEtIdent{*this};
  IndexMultiple<&R::NumeroMatiere> FIndexParMatiere{*this};
  // One number can gather relations of different programmes: those converted from old bases carry
  // 1.
  IndexMultiple<&R::IdentRPR> FIndexParIdent{*this};

 protected:
  void ApresLecture(R& relation, ContexteLecture& contexte) const override;
};
