#pragma once

#include <array>
#include <vector>

#include "domaine/ressources/disponibilite.h"
#include "domaine/ressources/occupation.h"
#include "types/semaines/domaine.h"

// What occupies a resource, place by place: its unavailabilities, its wishes and its courses.

struct CaseOccupation {
  static constexpr Cardinal kPlusieursCours = 0x03FFFFFF;

  Cardinal Numero : 26 = 0;  // a course; for a group of rooms, how many of them are in use
  bool Indisponible : 1 = false, ToujoursIndisponible : 1 = false;  // in some week; in all
  bool Souhaitee : 1 = false, ToujoursSouhaitee : 1 = false;
  bool operator==(const CaseOccupation&) const = default;
};
// As one number: bits 30 and 29 for the unavailability, 28 and 27 for the wish.
Cardinal EncoderCaseOccupation(CaseOccupation valeur);
CaseOccupation DecoderCaseOccupation(Cardinal code);

using FicheOccupation = std::vector<CaseOccupation>;  // by place of the week

struct OccupationRessource {
  std::array<FicheOccupation, TypeDomaine::kDerniereSemaine + 1> Semaines;  // from 1; a wish is an unavailability there
  FicheOccupation Resume;  // of a group of rooms only: the most that are in use in one week
};
// A group of rooms counts the courses of its rooms too.
OccupationRessource RemplirOccupationRessource(const TBaseXiCX& base, Cardinal ressource, bool avecIndisponibilites,
                                               TypeDomaine domaine);

// How long the students are taught, each day, subjects that are kept apart from one.
struct ContexteFiche {
  TypeDomaine Domaine = TypeDomaine::Complet();  // no other week counts, in the grid either
  Cardinal Matiere = 0;
  TCardinalDynArray CoursComptes;           // each one once; those given beforehand never
  std::array<Cardinal, 7> DureesParJour{};  // by column of the grid
};
// All the weeks in one grid. `avecTiees`: with the resources that are tied to this one.
FicheOccupation RemplirFicheOccupation(const TBaseXiCX& base, Cardinal ressource, TypeDomaine domaine,
                                       bool avecTiees = false, ContexteFiche* contexte = nullptr);

// The articles of that kind that hold in some of the weeks.
TCardinalDynArray DisponibilitesDeRessource(const TBaseXiCX& base, Cardinal ressource, TypeGenreDisponibilite genre,
                                            TypeDomaine domaine);
// The places that such articles of a course cover, in any week. A son has those of its father.
TypeOccupation OccupationDesDisponibilitesCours(const TBaseXiCX& base, Cardinal cours, TypeGenreDisponibilite genre);
