#pragma once

#include <algorithm>
#include <random>
#include <span>
#include <string_view>
#include <vector>

#include "ecole.h"
#include "types/graphisme/couleurs.h"

// How many there are. Of rooms three kinds: no slot needs more of one than there are.
struct TaillesEcole {
  Cardinal Classes, TDParClasse, Options, ElevesParClasse;
  Cardinal Departements, ProfesseursParDepartement, MatieresParDepartement;
  Cardinal Amphis, SallesInformatiques, Salles;
  Cardinal UnPereSur;  // of so many pairs of courses
};
inline constexpr TaillesEcole kPetite = {.Classes = 6,
                                         .TDParClasse = 2,
                                         .Options = 4,
                                         .ElevesParClasse = 25,
                                         .Departements = 4,
                                         .ProfesseursParDepartement = 6,
                                         .MatieresParDepartement = 6,
                                         .Amphis = 4,
                                         .SallesInformatiques = 4,
                                         .Salles = 12,
                                         .UnPereSur = 9};
inline constexpr TaillesEcole kGrande = {.Classes = 1500,
                                         .TDParClasse = 3,
                                         .Options = 600,
                                         .ElevesParClasse = 30,
                                         .Departements = 12,
                                         .ProfesseursParDepartement = 300,
                                         .MatieresParDepartement = 416,
                                         .Amphis = 300,
                                         .SallesInformatiques = 120,
                                         .Salles = 1580,
                                         .UnPereSur = 5};

enum GenreSalle : std::uint8_t { Amphi, SalleInformatique, SalleOrdinaire };

// The year: 6 periods of 6 weeks, each with the same week of 30 slots.
inline constexpr Cardinal kPeriodes = 6, kSemainesParPeriode = 6, kJours = 5;
inline constexpr std::array<Cardinal, 6> kPlacesDesCreneaux = {0, 3, 6, 11, 14, 17};
inline constexpr Cardinal kCreneauxParJour = kPlacesDesCreneaux.size(), kDureeCreneau = 3;

// What those who fill the tables share: article numbers of what others have made.
struct Chantier {
  struct Classe {
    Cardinal Numero = 0;
    std::vector<Cardinal> TD, Options, Eleves;
  };
  struct Departement {
    std::vector<Cardinal> Professeurs, Matieres;
  };

  Chantier(TBaseXiCX& base, const PlanEcole& plan)
      : Base(base), Plan(plan), Tailles(plan.Grande ? kGrande : kPetite), FAleatoire(plan.Graine) {}

  TBaseXiCX& Base;
  const PlanEcole& Plan;
  const TaillesEcole& Tailles;

  std::vector<Classe> Classes;
  std::vector<Departement> Departements;
  std::array<std::vector<Cardinal>, 3> Salles;      // by kind
  std::array<TypeDomaine, kJours> SemainesOuvrees;  // of each day, those in which it is no holiday
  std::vector<Cardinal> Cours;                      // that take place

  Cardinal Hasard(Cardinal n) { return static_cast<Cardinal>(FAleatoire() % n); }  // below n
  std::string_view UnDe(std::span<const std::string_view> mots) {
    return mots[Hasard(static_cast<Cardinal>(mots.size()))];
  }
  std::string MotDePasse();
  Cardinal Selon(Cardinal petite, Cardinal grande) const { return Plan.Grande ? grande : petite; }
  // A resource holds another one, or is itself.
  void Relier(Cardinal ressource1, Cardinal ressource2);

 private:
  std::mt19937_64 FAleatoire;  // the same numbers with every library
};

// No two of the first thousands are the same; light enough for black text.
TColor CouleurDeRang(Cardinal rang);

// In this order.
void ParametrerGrille(Chantier& chantier);
void RemplirEtablissement(Chantier& chantier);
void RemplirReferences(Chantier& chantier);
void RemplirRessources(Chantier& chantier);
void RemplirEleves(Chantier& chantier);
void RemplirResponsables(Chantier& chantier);
void RemplirCours(Chantier& chantier);
void RemplirStructure(Chantier& chantier);
void RemplirSuivi(Chantier& chantier);
void RemplirReservations(Chantier& chantier);
void RemplirDocuments(Chantier& chantier);
void RemplirCursus(Chantier& chantier);
void RemplirProtections(Chantier& chantier);
void PublierEcole(Chantier& chantier);
