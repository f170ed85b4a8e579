#pragma once

#include "domaine/table.h"

// How a subject is called in a curriculum.
struct TypeLibelleMatiereCursus {
  Cardinal Ident = 0;
  std::string Libelle;
  double ECTS = 0;  // credits
};

// Credits were whole numbers in bases below 8.0.5: {4, LireECTSEntiers<R>}.
template <typename R>
void LireECTSEntiers(R& article, std::string_view octets, ContexteLecture&) {
  article.ECTS = Lecteur(octets).Read<Integer>();
}

class TXiLibelleMatiereCursus : public TXiCX<TypeLibelleMatiereCursus> {
 public:
  explicit TXiLibelleMatiereCursus(TBaseXiCX& base);

  TCardinalDynArray NumerosArticlesDeLibelle(std::string_view libelle) const {
    return FIndexParLibelle.Lister(libelle);
  }

  IndexMultiple<&R::Libelle> FIndexParLibelle{*this};
};
