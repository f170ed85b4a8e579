#pragma once

#include "domaine/table.h"
#include "domaine/web/types_http.h"

// A setting of the published pages. They form a tree: a category holds others.
struct TypePublicationSurInternet {
  Cardinal Ident = 0;
  Cardinal IdentPere = 0;  // an Ident, not a number; 0 at the top
  std::string Nom;
  TypeHttpVariable TypeVariable = TypeHttpCategorie;
  Cardinal Indice = 0;  // tells apart those of the same name below the same parent
  std::string Valeur, ValeurParDefaut;
  bool Publie = false;
  bool Modifie = false;  // by a user: the default no longer counts
};

// Pages read these settings by the thousand: keep a tree of them beside the table, from a walk along index 2 (by
// parent, name and index), for as long as Revision() stays the same.
class TXiPublicationSurInternet : public TXiCX<TypePublicationSurInternet> {
 public:
  explicit TXiPublicationSurInternet(TBaseXiCX& base);

  Cardinal NumeroArticleDIdentPereNomEtIndice(Cardinal identPere, std::string_view nom, Cardinal indice) const {
    return FIndexParIdentPereNomEtIndice.Trouver(identPere, nom, indice);
  }
  TCardinalDynArray NumerosArticlesDePereNumero(Cardinal numero) const;  // in the order of their creation

  IndexUnique<&R::IdentPere, &R::Nom, &R::Indice> FIndexParIdentPereNomEtIndice{*this};
};

inline constexpr Cardinal kLongueurMotDePasse = 12;  // of teachers, at least

// The settings of a new base, each after its category, with Idents from 1 on. Texts are in the current language.
std::vector<TypePublicationSurInternet> ReglagesPublicationParDefaut(const std::string& nomEtablissement,
                                                                     Cardinal longueurMotDePasse = kLongueurMotDePasse);
