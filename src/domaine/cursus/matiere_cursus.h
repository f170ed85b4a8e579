/*
 * Defines the link between a subject and the curriculum or module that teaches it, and the
 * searches on it. An element is known by its genre and its number together, because curricula and
 * modules are numbered in separate tables.
 */
#pragma once

#include "domaine/table.h"

// The values choose the table of NumeroElement by position, so their order must match the
// constructor's list.
enum class TypeGenreApport : std::uint8_t { ApportCursus, ApportModule };
enum TypeNatureApport : std::uint8_t { NA_Obligatoire, NA_AuChoix };
inline std::string ValeurEnumereeEnTexte(TypeNatureApport nature) {
  // A value other than NA_AuChoix, even one outside the enumeration, comes out as "Obligatoire".
  return nature == NA_AuChoix ? "AuChoix" : "Obligatoire";
}

// A subject taught in a curriculum or in a module.
struct TypeMatiereCursus {
  Cardinal Ident = 0, NumeroMatiere = 0;
  TypeGenreApport GenreApport = TypeGenreApport::ApportCursus;
  Cardinal NumeroElement = 0;  // the curriculum or the module
  TypeNatureApport Nature = NA_Obligatoire;
  Cardinal NumeroLibelle = 0;
  double ECTS = 0;  // credits
};

class TXiMatiereCursus : public TXiCX<TypeMatiereCursus> {
 public:
  explicit TXiMatiereCursus(TBaseXiCX& base);

  Cardinal NumeroArticleDeGenreElementEtMatiere(TypeGenreApport genre, Cardinal element, Cardinal matiere) const {
    return FIndexParGenreElementEtMatiere.Trouver(genre, element, matiere);
  }
  TCardinalDynArray NumerosArticlesDElementNumeroEtGenre(Cardinal element, TypeGenreApport genre) const {
    // The genre comes first in the index, the reverse of the parameters here.
    return FIndexParGenreElementEtMatiere.Lister(genre, element);
  }
  TCardinalDynArray NumerosArticlesDeMatiereNumero(Cardinal matiere) const { return FIndexParMatiere.Lister(matiere); }
  TCardinalDynArray NumerosArticlesDeLibelleNumero(Cardinal libelle) const {
    // NumeroLibelle has no index, so this filters the articles.
    return Filtrer(&R::NumeroLibelle, libelle);
  }
  Cardinal NombreMatiereCursusDeLElementDuGenre(Cardinal element, TypeGenreApport genre) const {
    return FIndexParGenreElementEtMatiere.Compter(genre, element);
  }
  Cardinal NombreMatiereCursusDeMatiereNumero(Cardinal matiere) const { return FIndexParMatiere.Compter(matiere); }

  Cardinal NumeroMatiereDeMatiereCursusNumero(Cardinal numero) const;  // 0 for a number without article
  // Throws for a number without article that comes before one with that subject.
  bool IlYAUneMatiereCursusDeMatiere(const TCardinalDynArray& numeros, Cardinal matiere) const;

  // Curriculum 5 and module 5 may both have subject 9, but neither may have it twice.
  IndexUnique<&R::GenreApport, &R::NumeroElement, &R::NumeroMatiere> FIndexParGenreElementEtMatiere{*this};
  IndexMultiple<&R::NumeroMatiere> FIndexParMatiere{*this};
};
