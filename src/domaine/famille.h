/*
 * Keeps named families, each with the set of genres it groups. Since a family can have several
 * genres at once, the same article number may come back from NumerosArticlesDuGenre for more than
 * one genre.
 */
#pragma once

#include "domaine/table.h"
#include "fondation/ensemblede.h"

// What a family groups.
enum TypeGenreFamilles : std::uint8_t {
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

  Cardinal NumeroArticleDeNom(std::string_view nom) const { return Trouver(2, nom); }
  TCardinalDynArray NumerosArticlesDuGenre(TypeGenreFamilles genre) const {  // ascending
    return Filtrer([genre](const R& famille) { return famille.Genres.Contient(genre); });
  }
};
