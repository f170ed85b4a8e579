#pragma once

#include <array>
#include <cstdint>

#include "types/collections/collection.h"
#include "types/semaines/domaine.h"

class TBaseXiCX;

// Which rooms can be asked for, and how many a group of rooms needs.

TCardinalDynArray SallesAccessiblesALaReservation(const TBaseXiCX& base);  // by name

namespace TSalle {

// What a room must offer; 0 and an empty list ask for nothing.
struct TypeCriteres {
  Cardinal Site = 0;
  TCardinalDynArray SousFamilles = {};  // all of them
  Cardinal Effectif = 0;                // a room whose size is not known takes any number
};
bool LaSalleEstConformeAuCritereSiteFamilleEffectif(const TBaseXiCX& base, Cardinal salle,
                                                    const TypeCriteres& criteres);
bool ListeSalleEstConformeSiteFamilleEffectif(const TBaseXiCX& base, const TCardinalDynArray& salles,
                                              const TypeCriteres& criteres);
TCardinalDynArray ListeSalleDeSiteFamilleEffectif(const TBaseXiCX& base, const TypeCriteres& criteres);

}  // namespace TSalle

Cardinal NombreSallesDuGroupe(const TBaseXiCX& base, Cardinal groupe);  // those that it holds by name
// A course has one relation for each room that it takes from a group: to the group, or to one of its rooms.
Cardinal NombreRelationsCoursAuGroupeDeSalles(const TBaseXiCX& base, Cardinal cours, Cardinal groupe);
struct TypeSallesParSemaine {
  std::array<Cardinal, TypeDomaine::kDerniereSemaine + 1> Nombre{};  // by week, from 1
  Cardinal Maximum = 0;
  void Ajouter(TypeDomaine semaines);
};
TypeSallesParSemaine NombreRelationsCoursAuGroupeDeSallesParSemaine(const TBaseXiCX& base, Cardinal cours,
                                                                    Cardinal groupe, TypeDomaine domaine);
// Of the courses in the group or in a room that it holds by name: the most rooms that one takes in a week; whether two
// meet.
Cardinal NombreMaxSallesUtiliseesParCours(const TBaseXiCX& base, Cardinal groupe);
bool CoursSuperposesDansGroupeDeSalles(const TBaseXiCX& base, Cardinal groupe);
// The most among: the rooms that it holds by name, those that one course takes, those in use at the same time.
Cardinal NombreSallesNecessairesAuGroupe(const TBaseXiCX& base, Cardinal groupe);

// What it would mean to let a room stand for so many.
enum class TypeControleNombreSalles : std::uint8_t {
  SansChangement,
  DevientUnGroupe,
  GroupeAgrandi,
  GroupeReduit,
  DevientUneSalle,
  // Refusals from here on.
  DejaDansUnGroupe,
  PasUneSalle,
  TropPeuDeSalles,
  CoursAPlusieursSalles,
  CoursSuperposes,
  PlusieursSallesNommees
};
TypeControleNombreSalles ControlerNombreSalles(const TBaseXiCX& base, Cardinal salle, Cardinal nombre);
