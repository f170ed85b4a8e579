#pragma once

#include "domaine/table.h"

struct TypeRelationProfesseurDiplome {
  Cardinal Ident = 0, NumeroProfesseur = 0, NumeroDiplome = 0;
};

// The diplomas, which are classes, for which teachers prepare.
class TXiRelationProfesseurDiplome : public TXiCX<TypeRelationProfesseurDiplome> {
 public:
  explicit TXiRelationProfesseurDiplome(TBaseXiCX& base);

  Cardinal NumeroArticleDeProfesseurDiplome(Cardinal professeur, Cardinal diplome) const {
    return Trouver(2, professeur, diplome);
  }
  TCardinalDynArray NumerosArticlesDeProfesseurNumero(Cardinal professeur) const { return Lister(2, professeur); }
  TCardinalDynArray NumerosArticlesDeDiplomeNumero(Cardinal diplome) const { return Lister(3, diplome); }
  TCardinalDynArray NumerosDiplomesDeProfesseurNumero(Cardinal professeur) const {
    return Extraire(&R::NumeroDiplome, 2, professeur);
  }
  TCardinalDynArray NumerosProfesseursDeDiplomeNumero(Cardinal diplome) const {
    return Extraire(&R::NumeroProfesseur, 3, diplome);
  }
};
