#pragma once

#include "domaine/table.h"

// A contribution that a resource receives in a curriculum it follows.
struct TypePersonnalisationCursus {
  Cardinal Ident = 0, NoRessourceCursus = 0, NoApportCursus = 0;
};

class TXiPersonnalisationCursus : public TXiCX<TypePersonnalisationCursus> {
 public:
  explicit TXiPersonnalisationCursus(TBaseXiCX& base);

  Cardinal NumeroArticleDeRessourceCursusEtApportCursus(Cardinal ressourceCursus, Cardinal apport) const {
    return Trouver(2, ressourceCursus, apport);
  }
  TCardinalDynArray NumerosArticlesDeRessourceCursusNumero(Cardinal ressourceCursus) const {
    return Lister(2, ressourceCursus);
  }
  TCardinalDynArray NumerosArticlesDApportCursusNumero(Cardinal apport) const { return Lister(3, apport); }
  TCardinalDynArray NumerosApportCursusDeRessourceCursusNumero(Cardinal ressourceCursus) const {
    return Extraire(&R::NoApportCursus, 2, ressourceCursus);
  }
  TCardinalDynArray NumerosRessourcesCursusDApportCursusNumero(Cardinal apport) const {
    return Extraire(&R::NoRessourceCursus, 3, apport);
  }
};
