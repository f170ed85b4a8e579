/*
 * Links teachers to diplomas, one article for each pair, and can be searched from both ends. Each
 * end offers the article numbers or, in one step, the numbers of the resources at the other end.
 */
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
    return FIndexParProfesseurDiplome.Trouver(professeur, diplome);
  }
  TCardinalDynArray NumerosArticlesDeProfesseurNumero(Cardinal professeur) const {
    return FIndexParProfesseurDiplome.Lister(professeur);
  }
  TCardinalDynArray NumerosArticlesDeDiplomeNumero(Cardinal diplome) const { return FIndexParDiplome.Lister(diplome); }
  TCardinalDynArray NumerosDiplomesDeProfesseurNumero(Cardinal professeur) const {
    return FIndexParProfesseurDiplome.Extraire(&R::NumeroDiplome, professeur);
  }
  TCardinalDynArray NumerosProfesseursDeDiplomeNumero(Cardinal diplome) const {
    return FIndexParDiplome.Extraire(&R::NumeroProfesseur, diplome);
  }

  // Keeps a pair from being entered twice. The teacher comes first, as some searches give only
  // him.
  IndexUnique<&R::NumeroProfesseur, &R::NumeroDiplome> FIndexParProfesseurDiplome{*this};
  // Needed for searches by diploma, which the index above can't serve because the diploma is its
  // second field.
  IndexMultiple<&R::NumeroDiplome> FIndexParDiplome{*this};
};
