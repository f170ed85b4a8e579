/*
 * Gives resources and students a common reference, made of a kind and a number, and builds from it
 * pairs with a domain of weeks, lists and sets. The types compare field by field in the order of
 * declaration, so moving a field changes how they sort. Sorting by text goes through a separate
 * comparer.
 */
#pragma once

#include "domaine/ressources/genre_ressource.h"
#include "types/collections/ensemble.h"
#include "types/collections/liste.h"
#include "types/graphisme/couleurs.h"

// Resources and students together, often with the weeks concerned.

enum class TypeGenreRessourceEx : std::uint8_t {
  // References compare by kind first, so this order is also the order of mixed lists: teachers
  // first, students after rooms.
  ProfesseurEx,
  GroupeEx,
  ClasseEx,
  PartieEx,  // a TD or an option
  SalleEx,
  EleveEx,
  InvalideEx
};
using TypeGenresRessourcesEx = EnsembleDe<TypeGenreRessourceEx>;

TypeGenreRessourceEx GenreRessourceEnGenreRessourceEx(TypeGenreRessource genre);
TypeGenresRessourcesEx ListeGenreRessourceEnGenresRessourcesEx(const TypeListeGenreRessource& genres);

struct TypeRessourceEx {
  TypeGenreRessourceEx Genre = TypeGenreRessourceEx::ProfesseurEx;
  // A resource and a student may share a number; only Genre tells them apart.
  Cardinal Numero = 0;  // in the table of resources, or of students
  auto operator<=>(const TypeRessourceEx&) const = default;
};
using TypeRessourceExDynArray = std::vector<TypeRessourceEx>;
using ListeRessourceEx = TListe<TypeRessourceEx>;
using EnsembleRessourceEx = TEnsemble<TypeRessourceEx>;

struct TypeRessourceExDomaine {
  // Compared before the domain, so entries of one resource stay together.
  TypeRessourceEx RessourceEx;
  TypeDomaine Domaine;
  auto operator<=>(const TypeRessourceExDomaine&) const = default;
};
using ListeRessourceExDomaine = TListe<TypeRessourceExDomaine>;
using EnsembleRessourceExDomaine = TEnsemble<TypeRessourceExDomaine>;

struct TypeCardinalDomaine {
  Cardinal Numero = 0;
  TypeDomaine Domaine;
  auto operator<=>(const TypeCardinalDomaine&) const = default;
};
using EnsembleCardinalDomaine = TEnsemble<TypeCardinalDomaine>;

struct TypeNomEtCouleur {
  std::string Nom;
  TColor Couleur = 0;
  bool operator==(const TypeNomEtCouleur&) const = default;
};
using ListeNomEtCouleur = TListe<TypeNomEtCouleur>;

struct TypeTriRessource {
  Cardinal Numero = 0;
  ListeString ValeurTri;  // the most significant first; the beginning of a list comes before it
};
struct TComparerRessource {
  int Compare(const TypeTriRessource& a, const TypeTriRessource& b) const;
  // Returns a negative, zero or positive number, not a truth value: it does not suit std::sort as
  // it stands.
  int operator()(const TypeTriRessource& a, const TypeTriRessource& b) const { return Compare(a, b); }
};
