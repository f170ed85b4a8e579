#pragma once

#include "domaine/table.h"

enum TypeGenreDisponibilite : std::uint8_t {
  GRVoeu,           // wished
  GRDisponibilite,  // not available, against its name
};

// What a course or a resource wishes or refuses: places of the weekly grid, both bounds included, in some weeks.
struct TypeDisponibilite {
  Cardinal Ident = 0;
  Cardinal NumeroArticle = 0;  // of the course or the resource
  TypeGenreDisponibilite Genre = GRVoeu;
  Cardinal PlaceDebut = 0, PlaceFin = 0;
  TypeDomaine DomaineDisponibilite;
};

// What the tables of both have in common.
class TXiDisponibilite : public TXiCX<TypeDisponibilite> {
 public:
  // Wishes first.
  TCardinalDynArray NumerosArticlesDArticleNumero(Cardinal article) const {
    return FIndexParNumeroArticleEtGenre.Lister(article);
  }

  IndexMultiple<&R::NumeroArticle, &R::Genre> FIndexParNumeroArticleEtGenre{*this};

 protected:
  // `reference`: the class of the table that NumeroArticle refers to.
  TXiDisponibilite(TBaseXiCX& base, std::string_view classe, std::string_view nom, std::string_view reference,
                   std::string_view suffixe);

  void ApresLecture(R& disponibilite, ContexteLecture& contexte) const override;
};
