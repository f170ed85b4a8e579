#pragma once

#include "domaine/table.h"

// A document belongs to a content of a programme.
struct TypeRelationDocumentJoint {
  Cardinal Ident = 0;
  Cardinal NumeroProgrammeContenu = 0, NumeroDocumentJoint = 0;
};

class TXiRelationDocumentJoint : public TXiCX<TypeRelationDocumentJoint> {
 public:
  explicit TXiRelationDocumentJoint(TBaseXiCX& base);

  Cardinal NumeroArticleDeDocumentJointEtProgrammeContenu(Cardinal document, Cardinal contenu) const {
    return Trouver(2, document, contenu);
  }
  TCardinalDynArray NumerosArticlesDeDocumentJointNumero(Cardinal document) const { return Lister(2, document); }
  TCardinalDynArray NumerosArticlesDeProgrammeContenuNumero(Cardinal contenu) const { return Lister(3, contenu); }
  TCardinalDynArray NumerosProgrammeContenusDeDocumentJointNumero(Cardinal document) const {
    return Extraire(&R::NumeroProgrammeContenu, 2, document);
  }
  TCardinalDynArray NumerosDocumentsJointsDeProgrammeContenuNumero(Cardinal contenu) const {
    return Extraire(&R::NumeroDocumentJoint, 3, contenu);
  }
};
