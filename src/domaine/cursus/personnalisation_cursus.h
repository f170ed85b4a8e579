/*
 * Defines which contributions a resource receives in a curriculum it follows. The link can be
 * walked from either end, to get the articles themselves or directly the numbers at the other end.
 */
#pragma once

#include "domaine/table.h"

// A contribution that a resource receives in a curriculum it follows.
struct TypePersonnalisationCursus {
  Cardinal Ident = 0, NoRessourceCursus = 0, NoApportCursus = 0;
};

class TXiPersonnalisationCursus : public TXiCX<TypePersonnalisationCursus> {
 public:
  explicit TXiPersonnalisationCursus(TBaseXiCX& base);

  // Both numbers are those of link articles, not of the resource or the curriculum themselves.
  Cardinal NumeroArticleDeRessourceCursusEtApportCursus(Cardinal ressourceCursus, Cardinal apport) const {
    return FIndexParRessourceCursusEtApportCursus.Trouver(ressourceCursus, apport);
  }
  TCardinalDynArray NumerosArticlesDeRessourceCursusNumero(Cardinal ressourceCursus) const {
    return FIndexParRessourceCursusEtApportCursus.Lister(ressourceCursus);
  }
  TCardinalDynArray NumerosArticlesDApportCursusNumero(Cardinal apport) const {
    return FIndexParApportCursus.Lister(apport);
  }
  TCardinalDynArray NumerosApportCursusDeRessourceCursusNumero(Cardinal ressourceCursus) const {
    // Takes the second part of the index's key for a given first part.
    return FIndexParRessourceCursusEtApportCursus.Extraire(&R::NoApportCursus, ressourceCursus);
  }
  TCardinalDynArray NumerosRessourcesCursusDApportCursusNumero(Cardinal apport) const {
    return FIndexParApportCursus.Extraire(&R::NoRessourceCursus, apport);
  }

  // A contribution can be given only once to the same followed curriculum.
  IndexUnique<&R::NoRessourceCursus, &R::NoApportCursus> FIndexParRessourceCursusEtApportCursus{*this};
  IndexMultiple<&R::NoApportCursus> FIndexParApportCursus{*this};
};
