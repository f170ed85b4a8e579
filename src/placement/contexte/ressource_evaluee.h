#pragma once

#include <array>
#include <ranges>
#include <span>
#include <vector>

#include "domaine/ressources/ressource.h"
#include "placement/contexte/grille.h"
#include "regles/cours/cours.h"

// A course, the cousin, occupies an evaluated resource or one that shares its people or its rooms.
struct TCousinage {
  TypeDomaine Domaine;
  const TypeCours* Cours = nullptr;
  Cardinal NumeroCousin = 0;
  Cardinal NumeroRessource = 0;  // the one that the cousin names
  TypeCoordGrille Coord;         // none when it is not placed
  TypeHoraire Duree = 0;
  TypeGenreRessource Genre = TypeGenreRessource::Professeur;  // of that resource

  TypeHoraire Fin() const { return Coord.Horaire + Duree; }  // the first place after it
  bool Chevauche(TypeHoraire debut, TypeHoraire duree) const { return Coord.Horaire < debut + duree && debut < Fin(); }
};

// In these weeks a cousin takes place on that site.
struct SiteDeCousin {
  const TCousinage* Cousin;
  Cardinal Site;
  TypeDomaine Domaine;
};

// Things in the order of the days of the grid.
template <typename T>
struct ParJour {
  std::vector<T> Tous;
  std::array<std::size_t, 8> Debuts{};

  std::span<const T> operator[](Integer jour) const {
    return {Tous.data() + Debuts[jour], Debuts[jour + 1] - Debuts[jour]};
  }
};

// A resource of the evaluated course, or the group of one of its rooms, with its cousins. Those stand in the order of
// the related resources; a course that is met twice stands twice, and counts twice towards the limits on hours.
struct TRessourceEvaluee {
  Cardinal Numero = 0;
  const TypeRessource* Contenu = nullptr;
  Visites RelationsAssociees;
  TypeDomaine DomainePresence;
  // The evaluated weeks in which the course would need it: those in which it cannot take place yet count too.
  TypeDomaine DomaineRessource;

  ParJour<TCousinage> Fixes;              // other courses, placed in evaluated weeks
  std::vector<TypeDomaine> Synchrones;    // the evaluated course itself, once for each relation
  std::vector<TCousinage> NonPlaces;      // only when TContexteEval is asked for them
  std::vector<TCousinage> HorsDomaine;    // placed in the other weeks, the evaluated course too: for limits of the year
  ParJour<SiteDeCousin> SitesDesCousins;  // of Fixes, when the evaluated course has a site

  TypeGenreRessource Genre() const { return Contenu->Genre; }
  // It takes as many courses at once as it has rooms; any other resource takes one.
  bool EstGroupeSalles() const { return TXiRessource::EstUnGroupeDeSalles(*Contenu); }
  bool EstProfesseur() const { return Genre() == TypeGenreRessource::Professeur; }
  bool EstSalle() const { return Genre() == TypeGenreRessource::Salle; }
  bool EstPartie() const { return Genre() == TypeGenreRessource::TD || Genre() == TypeGenreRessource::Option; }
  // Whether the cousin takes all of it, as the course of a class takes its parts.
  bool CouvertePar(const TCousinage& cousin) const {
    return cousin.NumeroRessource == Numero || (EstPartie() && cousin.Genre == TypeGenreRessource::Classe);
  }
  // Whether one resource at most, of those that do not cover it, has cousins here.
  bool Homogene() const {
    auto partiels = Fixes.Tous | std::views::filter([&](const TCousinage& cousin) { return !CouvertePar(cousin); });
    return std::ranges::adjacent_find(partiels, std::not_equal_to(), &TCousinage::NumeroRessource) == partiels.end();
  }
};
