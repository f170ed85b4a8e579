/*
 * Ties resources to curricula, each row naming one resource, one curriculum and the calendar
 * period it holds for. Searches by resource go through the three indexes at the end of the class,
 * while those by curriculum or by calendar go through Filtrer on the reference field. Most results
 * are article numbers of this table, not numbers of resources or curricula.
 */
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
    return FIndexParRessourceEtCursus.Trouver(ressource, cursus);
  }
  Cardinal NumeroArticleDeNumeroRessourceEtNumeroCursus(Cardinal ressource, Cardinal cursus) const {
    return NumeroArticleDeRessourceEtCursus(ressource, cursus);
  }
  TCardinalDynArray NumerosArticlesDeRessourceNumero(Cardinal ressource) const {  // by period
    return FIndexParRessourceEtPeriode.Lister(ressource);
  }
  // Gives the curricula themselves, read from the rows whose key starts with this resource, not
  // the article numbers of those rows.
  TCardinalDynArray NumerosCursusDeRessourceNumero(Cardinal ressource) const {
    return FIndexParRessourceEtCursus.Extraire(&R::NumeroCursus, ressource);
  }
  Cardinal NombreArticlesDeRessourceNumero(Cardinal ressource) const { return FIndexParRessource.Compter(ressource); }
  // 0 for none.
  Cardinal NumeroCursusDeLaRessourceSurLaPeriodeDuCalendrier(Cardinal ressource, Cardinal calendrier,
                                                             Cardinal periode) const;

  // By the index of the reference; 0 goes through the whole table.
  TCardinalDynArray NumerosArticlesDeCursusNumero(Cardinal cursus) const { return Filtrer(&R::NumeroCursus, cursus); }
  TCardinalDynArray NumerosArticlesDeCalendrierNumero(Cardinal n) const { return Filtrer(&R::NumeroCalendrier, n); }
  // Counts by building the whole list first, whereas the count by resource asks its index
  // directly.
  Cardinal NombreArticlesDeCursusNumero(Cardinal cursus) const {
    return static_cast<Cardinal>(NumerosArticlesDeCursusNumero(cursus).size());
  }
  Cardinal NombreArticlesDeCalendrierNumero(Cardinal calendrier) const {
    return static_cast<Cardinal>(NumerosArticlesDeCalendrierNumero(calendrier).size());
  }
  TCardinalDynArray NumerosPromotionsDeCursus(Cardinal cursus) const;  // the resources, ascending

  // The key leaves out calendar and period, so the same pair with another period is still the same
  // key.
  IndexUnique<&R::NumeroRessource, &R::NumeroCursus> FIndexParRessourceEtCursus{*this};
  IndexMultiple<&R::NumeroRessource> FIndexParRessource{*this};
  // The calendar is not in the key: rows of one resource come by period even when they belong to
  // different calendars.
  IndexMultiple<&R::NumeroRessource, &R::PeriodeCalendrier> FIndexParRessourceEtPeriode{*this};
};
