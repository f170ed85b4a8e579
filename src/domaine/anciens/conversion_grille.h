#pragma once

#include <optional>
#include <unordered_map>

#include "domaine/parametres/temps.h"

enum class TypeEtatCours : std::uint8_t;

// Where a course fits into the new grid: NONPLACE when it was not placed or does not fit. Its state is that of the old
// one.
struct TypeInfosPositionCours {
  Cardinal Place;
  TypeEtatCours Etat;
  TypeDomaine Domaine;
};

// While a base is read that gets another time grid than the one it was written in: brings places from the old grid into
// the new one. Articles are read after the time grid.
class TConversionGrille {
 public:
  // Its places and hours per day and its working days count.
  explicit TConversionGrille(const TypeParametresTemps& nouvelle) : FNouvelle(nouvelle) {}

  // `grille`, just read, is the old one; it becomes the new one.
  void Remplacer(TypeParametresTemps& grille);
  const TypeParametresTemps& Ancienne() const { return FAncienne; }

  // As many places as take the same time, rounded down.
  Cardinal Nombre(Cardinal places) const;
  // The length of a course or request: one place at least, one day at most.
  Cardinal Duree(Cardinal places) const;
  // The place of the same day and hour; nothing when the new day has no room there for that length.
  std::optional<Cardinal> Place(Cardinal place, Cardinal nouvelleDuree) const;
  // What is left in the new grid of the places from `debut` to `fin`, both included. False for nothing.
  bool ConvertirIntervalleAncienneGrille(Cardinal& debut, Cardinal& fin) const;
  // The same from one week to another.
  bool ConvertirIntervalleAncienneGrille(Cardinal& semaineDebut, Cardinal& debut, Cardinal& semaineFin,
                                         Cardinal& fin) const;

  // By Ident. Courses are read unplaced: this tells where to place them again before the conversion ends.
  std::unordered_map<Cardinal, TypeInfosPositionCours> PositionsCours;

 private:
  std::optional<Cardinal> PremierePlaceDepuis(Cardinal place) const;
  std::optional<Cardinal> DernierePlaceJusqua(Cardinal place) const;
  TypeJourCX AncienJour(Cardinal place) const;
  Cardinal DebutDuJour(TypeJourCX jour) const;

  TypeParametresTemps FAncienne, FNouvelle;
};
