#pragma once

#include "domaine/table.h"

struct TypeLiensPartie {
  Cardinal Ident = 0;
  bool Obligatoire = false;
  Cardinal NumeroRessource1 = 0, NumeroRessource2 = 0;
};

// Links between the parts of classes.
class TXiLiensPartie : public TXiCX<TypeLiensPartie> {
 public:
  explicit TXiLiensPartie(TBaseXiCX& base);

  Cardinal NumeroArticleDeRessource1EtRessource2(Cardinal ressource1, Cardinal ressource2) const {
    return Trouver(2, ressource1, ressource2);
  }
  TCardinalDynArray NumerosArticlesDeRessource1Numero(Cardinal ressource) const { return Lister(2, ressource); }
  TCardinalDynArray NumerosArticlesDeRessource2Numero(Cardinal ressource) const { return Lister(3, ressource); }
  TCardinalDynArray NumerosRessource2sDeRessource1Numero(Cardinal ressource) const {
    return Extraire(&R::NumeroRessource2, 2, ressource);
  }
  TCardinalDynArray NumerosRessource1sDeRessource2Numero(Cardinal ressource) const {
    return Extraire(&R::NumeroRessource1, 3, ressource);
  }
  TCardinalDynArray NumerosRessourcesLiees1ou2(Cardinal ressource) const;  // in either direction, ascending
};
