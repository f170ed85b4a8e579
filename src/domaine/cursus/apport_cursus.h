/*
 * Defines the share of a curriculum subject given to each typology, and the searches on it.
 * Searches that start from the subject use indexes, while those that start from the typology
 * filter the articles.
 */
#pragma once

#include "domaine/table.h"

// How much of a subject, in a curriculum, is taught in courses of one typology.
struct TypeApportCursus {
  Cardinal Ident = 0, NumeroMatiereCursus = 0, NumeroType = 0;
  Integer QuotiteMatiere = 0;
};

class TXiApportCursus : public TXiCX<TypeApportCursus> {
 public:
  explicit TXiApportCursus(TBaseXiCX& base);

  Cardinal NumeroArticleDeMatiereCursusEtType(Cardinal matiereCursus, Cardinal type) const {
    return FIndexParMatiereCursusEtType.Trouver(matiereCursus, type);
  }
  Cardinal GetNumeroArticleDeMatiereCursusEtType(Cardinal matiereCursus, Cardinal type) const {
    return NumeroArticleDeMatiereCursusEtType(matiereCursus, type);
  }
  TCardinalDynArray NumerosArticlesDeMatiereCursusNumero(Cardinal matiereCursus) const {
    return FIndexParMatiereCursus.Lister(matiereCursus);
  }
  TCardinalDynArray NumerosTypesDeMatiereCursusNumero(Cardinal matiereCursus) const {
    return FIndexParMatiereCursusEtType.Extraire(&R::NumeroType, matiereCursus);
  }
  // No index here begins with NumeroType, hence the filter.
  TCardinalDynArray NumerosArticlesDeTypeNumero(Cardinal type) const { return Filtrer(&R::NumeroType, type); }
  Cardinal NombreArticlesDeTypeNumero(Cardinal type) const {
    // Builds the whole list to take its size, so it costs as much as listing.
    return static_cast<Cardinal>(NumerosArticlesDeTypeNumero(type).size());
  }

  // Allows one article for each pair, so a subject has a single quota per typology.
  IndexUnique<&R::NumeroMatiereCursus, &R::NumeroType> FIndexParMatiereCursusEtType{*this};
  IndexMultiple<&R::NumeroMatiereCursus> FIndexParMatiereCursus{*this};
};
