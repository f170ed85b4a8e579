#pragma once

#include "domaine/table.h"

// The second subject is kept apart from the first one in timetables. Two that exclude each other are two articles.
struct TypeRelationMatieres {
  Cardinal Ident = 0, NumeroMatiere1 = 0, NumeroMatiere2 = 0;
};

class TXiRelationMatieres : public TXiCX<TypeRelationMatieres> {
 public:
  explicit TXiRelationMatieres(TBaseXiCX& base);

  Cardinal NumeroArticleDeMatiere1EtMatiere2(Cardinal matiere1, Cardinal matiere2) const {
    return FIndexParMatiere1EtMatiere2.Trouver(matiere1, matiere2);
  }
  TCardinalDynArray NumerosArticlesDeMatiere1Numero(Cardinal matiere) const {
    return FIndexParMatiere1EtMatiere2.Lister(matiere);
  }
  TCardinalDynArray NumerosArticlesDeMatiere2Numero(Cardinal matiere) const {
    return FIndexParMatiere2EtMatiere1.Lister(matiere);
  }
  TCardinalDynArray NumerosMatiere2sDeMatiere1Numero(Cardinal matiere) const {
    return FIndexParMatiere1EtMatiere2.Extraire(&R::NumeroMatiere2, matiere);
  }
  TCardinalDynArray NumerosMatiere1sDeMatiere2Numero(Cardinal matiere) const {
    return FIndexParMatiere2EtMatiere1.Extraire(&R::NumeroMatiere1, matiere);
  }

  // Ascending. A subject excludes itself only where its hours of a day are not limited otherwise.
  TCardinalDynArray MatieresIncompatibles(Cardinal matiere) const;

  IndexUnique<&R::NumeroMatiere1, &R::NumeroMatiere2> FIndexParMatiere1EtMatiere2{*this};
  IndexMultiple<&R::NumeroMatiere2, &R::NumeroMatiere1> FIndexParMatiere2EtMatiere1{*this};
};
