#pragma once

#include <array>
#include <vector>

#include "types/semaines/domaine.h"

class TBaseXiCX;
struct TypeCours;

// Browsers know these numbers.
enum TypeDemiJour : std::uint8_t { DJ_Matin, DJ_Midi, DJ_ApresMidi };

struct SemainesDemiJour {
  TypeDomaine Indisponibilite;  // the whole of it is closed
  TypeDomaine PartiellementIndisponible;
  TypeDomaine Travail;
};
using SemainesJour = std::array<SemainesDemiJour, 3>;

// The weeks of one teacher, by column of the grid and half-day.
class DemiJoursProfesseur {
 public:
  DemiJoursProfesseur(const TBaseXiCX& base, Cardinal professeur);

  bool AvecMidi() const { return FAvecMidi; }
  const SemainesJour& Jour(int colonne) const { return FJours.at(static_cast<std::size_t>(colonne)); }

  // The place of the day at which each half-day begins, then the number of places. Without a noon, that one is empty.
  std::array<Cardinal, 4> Bords;

 private:
  void CalculerIndisponibilites(Cardinal professeur);
  void CalculerTravail(Cardinal professeur);
  void AjouterTravail(const TypeCours& cours, TypeDomaine semaines);

  const TBaseXiCX& FBase;
  const bool FAvecMidi;
  std::vector<SemainesJour> FJours;
};
