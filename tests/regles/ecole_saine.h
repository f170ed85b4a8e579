#pragma once

#include "regles/cours/modification.h"
#include "tests/regles/ecole.h"

inline TypeDomaine De(Cardinal debut, Cardinal fin) { return TypeDomaine::Intervalle(debut, fin); }

// Courses as the services leave them: with their count of weeks, and fathers that sum up their sons.
struct EcoleSaine : Ecole {
  static constexpr Cardinal kNonPlace = 6 * kParJour;

  Cardinal pose(Cardinal place, const TCardinalDynArray& ressources, TypeDomaine semaines = De(1, 10)) {
    const Cardinal numero = cours(1, place, ressources, semaines);
    change(numero, [&](TypeCours& c) { c.NombreSemaines = semaines.NombreSemaines(); });
    return numero;
  }
  Cardinal pere(const TCardinalDynArray& ressources, const TCardinalDynArray& tous) {
    TypeDomaine semaines;
    for (const Cardinal fils : tous) semaines |= base.Cours.Get(fils).DomaineCours;
    const Cardinal pere = pose(kNonPlace, ressources, semaines);
    change(pere, [](TypeCours& c) {
      c.ParenteCours = TypeParenteCours::CoursPere;
      c.Etat = TypeEtatCours::Pose;
    });
    for (const Cardinal fils : tous) {
      change(fils, [](TypeCours& c) { c.ParenteCours = TypeParenteCours::CoursFils; });
      base.RelationParenteCours.CreerArticle({.Ident = ++ident, .NumeroCoursPere = pere, .NumeroCoursFils = fils});
    }
    return pere;
  }
  Cardinal plage(Cardinal ressource, TypeGenreDisponibilite genre, Cardinal debut, Cardinal fin, TypeDomaine semaines) {
    return base.DisponibiliteRessource.CreerArticle({++ident, ressource, genre, debut, fin, semaines});
  }
  template <typename Changement>
  void change(Cardinal cours, Changement changement) {
    modifie(base.Cours, cours, changement);
  }
  Cardinal relation(Cardinal ressource, Cardinal cours) {
    return base.RelationCours.NumerosArticlesDeCoursEtRessource(cours, ressource).at(0);
  }
};
