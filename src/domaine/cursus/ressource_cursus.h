#pragma once

#include "domaine/table.h"

// A resource follows a curriculum.
struct TypeRessourceCursus {
  Cardinal Ident = 0, NumeroRessource = 0, NumeroCursus = 0;
  Cardinal NumeroCalendrier = 0, PeriodeCalendrier = 0;  // during that period, from 0
};

class TXiRessourceCursus : public TXiCX<TypeRessourceCursus> {
 public:
  explicit TXiRessourceCursus(TBaseXiCX& base);

  Cardinal NumeroArticleDeRessourceEtCursus(Cardinal ressource, Cardinal cursus) const {
    return Trouver(2, ressource, cursus);
  }
  Cardinal NumeroArticleDeNumeroRessourceEtNumeroCursus(Cardinal ressource, Cardinal cursus) const {
    return NumeroArticleDeRessourceEtCursus(ressource, cursus);
  }
  TCardinalDynArray NumerosArticlesDeRessourceNumero(Cardinal ressource) const {  // by period
    return Lister(4, ressource);
  }
  TCardinalDynArray NumerosCursusDeRessourceNumero(Cardinal ressource) const {
    return Extraire(&R::NumeroCursus, 2, ressource);
  }
  Cardinal NombreArticlesDeRessourceNumero(Cardinal ressource) const { return Compter(3, ressource); }
  // 0 for none.
  Cardinal NumeroCursusDeLaRessourceSurLaPeriodeDuCalendrier(Cardinal ressource, Cardinal calendrier,
                                                             Cardinal periode) const;

  // These go through the whole table.
  TCardinalDynArray NumerosArticlesDeCursusNumero(Cardinal cursus) const { return Filtrer(&R::NumeroCursus, cursus); }
  TCardinalDynArray NumerosArticlesDeCalendrierNumero(Cardinal n) const { return Filtrer(&R::NumeroCalendrier, n); }
  Cardinal NombreArticlesDeCursusNumero(Cardinal cursus) const {
    return static_cast<Cardinal>(NumerosArticlesDeCursusNumero(cursus).size());
  }
  Cardinal NombreArticlesDeCalendrierNumero(Cardinal calendrier) const {
    return static_cast<Cardinal>(NumerosArticlesDeCalendrierNumero(calendrier).size());
  }
  TCardinalDynArray NumerosPromotionsDeCursus(Cardinal cursus) const;  // the resources, ascending
};
