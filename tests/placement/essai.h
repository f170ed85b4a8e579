/*
 * Provides the fixture for placement tests: a school with a course still to place and short
 * helpers that add obstacles, wishes, holidays and kinship to it. The helpers write straight into
 * the tables of the base, so they must run before the evaluation that is to see them. Results over
 * a week can be folded into a short text by ParPlace.
 */
#pragma once

#include "placement/evaluation/evaluateur.h"
#include "placement/evaluer_cours.h"
#include "tests/regles/ecole.h"

// A course of one hour, not placed yet, for a teacher and a class in weeks 1 to 10; and whatever stands in its way.
struct Essai : Ecole {
  // The first index past the six days, and so never a real place: with 20 places a day, 120.
  static constexpr Cardinal kNonPlace = 6 * kParJour;
  static constexpr TypeDomaine kDix = TypeDomaine::Intervalle(1, 10);
  static TypeDomaine S(Cardinal premiere, Cardinal derniere = 0) {
    // With the second argument left out, the maximum gives a single week: S(7) is week 7 alone.
    return TypeDomaine::Intervalle(premiere, std::max(premiere, derniere));
  }

  // The members declared at the end of the struct are initialised before this body runs, so the
  // course already exists here.
  Essai() {
    base.DemiPension.Modifier([](auto& repas) { repas = {.PlaceDemiJournee = 10}; });
    regleCours(essai, [](auto& c) { c.NombreSemaines = 10; });
  }

  template <typename Changement>
  Cardinal regleCours(Cardinal numero, Changement changement) {
    modifie(base.Cours, numero, changement);
    // The number is handed back so that calls can be nested.
    return numero;
  }
  template <typename Changement>
  void regleProf(Changement changement) {
    modifie(base.Ressource, prof, changement);
  }
  Cardinal impose(Cardinal numero) {
    return regleCours(numero, [](auto& c) { c.Etat = TypeEtatCours::Impose; });
  }
  // The course becomes the father of the others.
  void adopte(Cardinal pere, const TCardinalDynArray& fils) {
    // Kinship is stored twice, in the state of each course and in the relation table, and both
    // must agree.
    regleCours(pere, [](auto& c) { c.ParenteCours = TypeParenteCours::CoursPere; });
    for (const Cardinal un : fils) {
      regleCours(un, [](auto& c) { c.ParenteCours = TypeParenteCours::CoursFils; });
      base.RelationParenteCours.CreerArticle({.Ident = ++ident, .NumeroCoursPere = pere, .NumeroCoursFils = un});
    }
  }
  // Both ends are included. With GRVoeu as the kind, the same call records a wish instead of a
  // closure.
  void ferme(TXiDisponibilite& table, Cardinal qui, Cardinal debut, Cardinal fin,
             TypeGenreDisponibilite genre = GRDisponibilite, TypeDomaine semaines = kDix) {
    table.CreerArticle({++ident, qui, genre, debut, fin, semaines});
  }
  // Days from the first Monday on.
  void ferie(int premier, int dernier) {
    const TDateTime lundi = base.ParametresTemps->PremiereDate;
    base.JourFerie.CreerArticle({++ident, lundi + premier, lundi + dernier});
  }
  void repas(Cardinal debut, Cardinal fin, TypeGenreRessourceEx qui = TypeGenreRessourceEx::ProfesseurEx) {
    base.DemiPension.Modifier([&](auto& r) { r = {true, debut, fin, 2, {qui}}; });
  }

  // "9-11[1..10] 20[3]": the places where `semaines` answers some, those in a row with the same weeks together.
  std::string ParPlace(const std::function<TypeDomaine(Cardinal place)>& semaines) const {
    std::string texte;
    for (Cardinal place = 0, nombre = base.ParametresTemps->PlacesParSemaine; place < nombre; ++place) {
      const Cardinal debut = place;
      const TypeDomaine ici = semaines(place);
      while (place + 1 < nombre && semaines(place + 1) == ici) ++place;
      if (ici.EstVide()) continue;
      texte += (texte.empty() ? "" : " ") + std::to_string(debut) + (place > debut ? '-' + std::to_string(place) : "") +
               ici.EnChaine();
    }
    return texte;
  }

  const Cardinal maths = matiere("Maths"), sport = matiere("Sport");
  // These must stay above essai, whose initialiser uses them, since members are built in order of
  // declaration.
  const Cardinal prof = professeur("Dupont"), classeA = classe("A");
  Cardinal essai = cours(maths, kNonPlace, {prof, classeA});
};
