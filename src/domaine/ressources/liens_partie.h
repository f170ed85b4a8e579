/*
 * Stores links as ordered pairs of resources, with a flag that tells whether the link is
 * mandatory. One index starts with the first resource and the other with the second, so each side
 * can be searched without going through the whole table.
 */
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

  // The order of the arguments matters: the link (3, 5) isn't found by asking for 5 and 3. A
  // caller who doesn't know the direction has to try both.
  Cardinal NumeroArticleDeRessource1EtRessource2(Cardinal ressource1, Cardinal ressource2) const {
    return FIndexParRessource1EtRessource2.Trouver(ressource1, ressource2);
  }
  TCardinalDynArray NumerosArticlesDeRessource1Numero(Cardinal ressource) const {
    return FIndexParRessource1EtRessource2.Lister(ressource);
  }
  TCardinalDynArray NumerosArticlesDeRessource2Numero(Cardinal ressource) const {
    return FIndexParRessource2EtRessource1.Lister(ressource);
  }
  TCardinalDynArray NumerosRessource2sDeRessource1Numero(Cardinal ressource) const {
    return FIndexParRessource1EtRessource2.Extraire(&R::NumeroRessource2, ressource);
  }
  TCardinalDynArray NumerosRessource1sDeRessource2Numero(Cardinal ressource) const {
    return FIndexParRessource2EtRessource1.Extraire(&R::NumeroRessource1, ressource);
  }
  TCardinalDynArray NumerosRessourcesLiees1ou2(Cardinal ressource) const;  // in either direction, ascending

  // Unique for the ordered pair only: (3, 5) and (5, 3) are different keys and may both exist.
  IndexUnique<&R::NumeroRessource1, &R::NumeroRessource2> FIndexParRessource1EtRessource2{*this};
  // The same two fields the other way round, for searches that know only the second resource.
  IndexMultiple<&R::NumeroRessource2, &R::NumeroRessource1> FIndexParRessource2EtRessource1{*this};
};
