/*
 * Links attached documents to programme contents, many to many, and walks these links from either
 * end. The unique index allows one link per pair and also serves searches by document alone, its
 * first key; searches by content need the second index.
 */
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

  // Answers 0 when the two are not linked.
  Cardinal NumeroArticleDeDocumentJointEtProgrammeContenu(Cardinal document, Cardinal contenu) const {
    return FIndexParDocumentJointEtProgrammeContenu.Trouver(document, contenu);
  }
  TCardinalDynArray NumerosArticlesDeDocumentJointNumero(Cardinal document) const {
    return FIndexParDocumentJointEtProgrammeContenu.Lister(document);
  }
  TCardinalDynArray NumerosArticlesDeProgrammeContenuNumero(Cardinal contenu) const {
    return FIndexParProgrammeContenu.Lister(contenu);
  }
  // Gives the contents themselves, not the numbers of the links, by extracting the other end from
  // each link found.
  TCardinalDynArray NumerosProgrammeContenusDeDocumentJointNumero(Cardinal document) const {
    return FIndexParDocumentJointEtProgrammeContenu.Extraire(&R::NumeroProgrammeContenu, document);
  }
  TCardinalDynArray NumerosDocumentsJointsDeProgrammeContenuNumero(Cardinal contenu) const {
    return FIndexParProgrammeContenu.Extraire(&R::NumeroDocumentJoint, contenu);
  }

  IndexUnique<&R::NumeroDocumentJoint, &R::NumeroProgrammeContenu> FIndexParDocumentJointEtProgrammeContenu{*this};
  IndexMultiple<&R::NumeroProgrammeContenu> FIndexParProgrammeContenu{*this};
};
