/*
 * Declares families, each of which may group several kinds of elements at once. They are found by
 * their unique name, listed by kind, or picked by their rank among those of a kind.
 */
#pragma once

#include "domaine/table.h"
#include "fondation/valeurs/ensemble_de.h"

// What a family groups.
enum TypeGenreFamilles : std::uint8_t {
  // The order counts. The oldest bases store these values as a byte, and the family relations list
  // the tables of the elements in the same order, so a new kind belongs at the end.
  GF_Matieres,
  GF_Professeurs,
  GF_Classes,
  GF_Eleves,
  GF_Salles,
  GF_Cursus,
  GF_Modules,
};
using TypeGenresFamilles = EnsembleDe<TypeGenreFamilles>;

struct TypeFamille {
  Cardinal Ident = 0;
  TypeGenresFamilles Genres;
  std::string Nom;
};

class TXiFamille : public TXiCX<TypeFamille> {
 public:
  explicit TXiFamille(TBaseXiCX& base);

  Cardinal NumeroArticleDeNom(std::string_view nom) const { return FIndexParNom.Trouver(nom); }
  TCardinalDynArray NumerosArticlesDuGenre(TypeGenreFamilles genre) const {  // ascending
    return Filtrer([genre](const R& famille) { return famille.Genres.Contient(genre); });
  }
  // By name, from 1; 0 when there are fewer.
  Cardinal NumeroFamilleDuRangDansLeGenre(Cardinal rang, TypeGenreFamilles genre) const;

  bool EstModifiable(Cardinal numero) const override { return !EstFamilleCFA(numero); }
  bool EstSupprimable(Cardinal numero) const override { return !EstFamilleCFA(numero); }

  NombreSuivi FNumeroFamilleCFA{*this};  // "CFA", which apprentice training asks for

  IndexUnique<&R::Nom> FIndexParNom{*this};

 protected:
  // Makes the name unique when the record comes from a base older than 6.0.99.
  void ApresLecture(R& famille, ContexteLecture& contexte) const override;

 private:
  bool EstFamilleCFA(Cardinal numero) const;  // and training is on
};
