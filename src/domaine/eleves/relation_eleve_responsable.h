#pragma once

#include "domaine/table.h"

struct TypeRelationEleveResponsable {
  Cardinal Ident = 0;
  Cardinal NumeroEleve = 0, NumeroResponsable = 0;
  Cardinal Niveau = 0;  // the rank among the guardians of the student
  Cardinal NumeroLienParente = 0;
  bool DestinataireBulletin = false, DestinataireCourrier = false;  // what the guardian receives about the student
};

class TXiRelationEleveResponsable : public TXiCX<TypeRelationEleveResponsable> {
 public:
  explicit TXiRelationEleveResponsable(TBaseXiCX& base);

  Cardinal NumeroArticleDEleveEtResponsable(Cardinal eleve, Cardinal responsable) const {
    return Trouver(2, eleve, responsable);
  }
  Cardinal NumeroArticleDEleveEtNiveau(Cardinal eleve, Cardinal niveau) const { return Trouver(4, eleve, niveau); }
  TCardinalDynArray NumerosArticlesDEleveNumero(Cardinal eleve) const { return Lister(4, eleve); }  // by rank
  TCardinalDynArray NumerosArticlesDeResponsableNumero(Cardinal responsable) const { return Lister(3, responsable); }
  TCardinalDynArray NumerosArticlesDeLienParenteNumero(Cardinal lien) const {
    return Filtrer(&R::NumeroLienParente, lien);
  }

  // The people at the other end, ascending.
  TCardinalDynArray NumerosResponsablesDEleveNumero(Cardinal eleve) const {
    return Extraire(&R::NumeroResponsable, 2, eleve);
  }
  TCardinalDynArray NumerosElevesDeResponsableNumero(Cardinal responsable) const {
    return Extraire(&R::NumeroEleve, 3, responsable);
  }
};
