#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "plateforme/types.h"

using TypeHoraire = Integer;  // a place of the day, from 0

// A cell of the weekly grid; by default none.
struct TypeCoordGrille {
  Integer Jour = -1;
  TypeHoraire Horaire = -1;
  auto operator<=>(const TypeCoordGrille&) const = default;
};
constexpr bool CoordEstNulle(TypeCoordGrille c) { return c.Jour < 0 && c.Horaire < 0; }
inline std::string CoordGrilleEnChaine(TypeCoordGrille c) {
  return '<' + std::to_string(c.Jour) + ", " + std::to_string(c.Horaire) + '>';
}

// A rectangle of cells, with its corners; by default empty.
struct TypeGrille {
  TypeCoordGrille Debut{0, 0}, Fin;

  constexpr Integer NbJours() const { return std::max(0, Fin.Jour - Debut.Jour + 1); }
  constexpr Integer NbHoraires() const { return std::max(0, Fin.Horaire - Debut.Horaire + 1); }
  bool operator==(const TypeGrille&) const = default;
  friend constexpr TypeGrille operator&(const TypeGrille& a, const TypeGrille& b) {
    return {{std::max(a.Debut.Jour, b.Debut.Jour), std::max(a.Debut.Horaire, b.Debut.Horaire)},
            {std::min(a.Fin.Jour, b.Fin.Jour), std::min(a.Fin.Horaire, b.Fin.Horaire)}};
  }
};
constexpr TypeGrille GrilleTaille(Integer jours, Integer horaires) { return {{0, 0}, {jours - 1, horaires - 1}}; }
constexpr TypeGrille GrilleDuJour(Integer jour, TypeHoraire premier, TypeHoraire dernier) {
  return {{jour, premier}, {jour, dernier}};
}
constexpr bool GrilleEstVide(const TypeGrille& g) {
  return g.Fin.Jour < g.Debut.Jour || g.Fin.Horaire < g.Debut.Horaire;
}
constexpr bool GrilleContientJour(const TypeGrille& g, Integer jour) {
  return g.Debut.Jour <= jour && jour <= g.Fin.Jour;
}
constexpr bool GrilleContient(const TypeGrille& g, TypeCoordGrille c) {
  return GrilleContientJour(g, c.Jour) && g.Debut.Horaire <= c.Horaire && c.Horaire <= g.Fin.Horaire;
}

// The starts from which a course of `dureeEvaluee` places would meet what stands at `occupant`.
constexpr TypeGrille GrilleChevauchement(const TypeGrille& debuts, TypeCoordGrille occupant, TypeHoraire dureeOccupant,
                                         TypeHoraire dureeEvaluee) {
  return debuts &
         GrilleDuJour(occupant.Jour, occupant.Horaire - dureeEvaluee + 1, occupant.Horaire + dureeOccupant - 1);
}
// Of two spans of places of the week, their ends included.
constexpr Integer NbPlacesCommunes(Integer debut1, Integer fin1, Integer debut2, Integer fin2) {
  return std::max(0, std::min(fin1, fin2) - std::max(debut1, debut2) + 1);
}

// for (const TypeCoordGrille coord : ParcoursGrille(grille)): day after day, without the cells of `exclue`.
class ParcoursGrille {
 public:
  explicit constexpr ParcoursGrille(const TypeGrille& grille, const TypeGrille& exclue = {})
      : FGrille(GrilleEstVide(grille) ? TypeGrille() : grille), FExclue(exclue), FCoord(FGrille.Debut) {
    if (GrilleContient(FExclue, FCoord)) ++*this;
  }
  constexpr ParcoursGrille begin() const { return *this; }
  constexpr std::default_sentinel_t end() const { return {}; }
  constexpr bool operator==(std::default_sentinel_t) const { return FCoord.Jour > FGrille.Fin.Jour; }
  constexpr TypeCoordGrille operator*() const { return FCoord; }
  constexpr ParcoursGrille& operator++() {
    do {
      if (++FCoord.Horaire > FGrille.Fin.Horaire) FCoord = {FCoord.Jour + 1, FGrille.Debut.Horaire};
    } while (*this != end() && GrilleContient(FExclue, FCoord));
    return *this;
  }

 private:
  TypeGrille FGrille, FExclue;
  TypeCoordGrille FCoord;
};

// One value for each cell of a rectangle. Outside it, T() is read and nothing is written.
template <typename T>
class ParCoord {
 public:
  explicit ParCoord(const TypeGrille& grille) : FGrille(grille), FValeurs(grille.NbJours() * grille.NbHoraires()) {}

  T Get(TypeCoordGrille coord) const { return GrilleContient(FGrille, coord) ? FValeurs[Rang(coord)] : T(); }
  void Set(TypeCoordGrille coord, T valeur) {
    if (GrilleContient(FGrille, coord)) FValeurs[Rang(coord)] = std::move(valeur);
  }

 private:
  std::size_t Rang(TypeCoordGrille c) const {
    return (c.Jour - FGrille.Debut.Jour) * FGrille.NbHoraires() + c.Horaire - FGrille.Debut.Horaire;
  }

  TypeGrille FGrille;
  std::vector<T> FValeurs;
};
