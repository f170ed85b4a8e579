#pragma once

#include <bit>
#include <initializer_list>

#include "domaine/temps/jour.h"

// The working days of the week. The grid has one column for each, from 0 on.
class TJoursOuvres {
 public:
  constexpr TJoursOuvres() : TJoursOuvres({1, 2, 3, 4, 5, 6}) {}
  constexpr TJoursOuvres(std::initializer_list<TypeJourCX> jours) {
    for (const TypeJourCX jour : jours) FValeur |= 1u << jour & kSemaine;
  }
  // As it is stored: bit n is day n.
  static constexpr TJoursOuvres DepuisCardinal(Cardinal valeur) {
    TJoursOuvres jours;
    jours.FValeur = valeur & kSemaine;
    return jours;
  }
  constexpr Cardinal EnCardinal() const { return FValeur; }
  bool operator==(const TJoursOuvres&) const = default;

  constexpr Cardinal Count() const { return static_cast<Cardinal>(std::popcount(FValeur)); }
  constexpr bool EstUnJourOuvre(TypeJourCX jour) const { return jour >= 1 && jour <= 7 && (FValeur >> jour & 1) != 0; }
  bool EstUnJourOuvre(TDateTime date) const { return EstUnJourOuvre(TJourCX::JourCXDuJourDeDate(date)); }
  // 1 when there is none.
  constexpr TypeJourCX RecupererLePremierJourOuvre() const { return FValeur ? std::countr_zero(FValeur) : 1; }
  constexpr TypeJourCX RecupererLeDernierJourOuvre() const { return FValeur ? std::bit_width(FValeur) - 1 : 1; }

  // The day of a column, 1 when there is no such column.
  constexpr TypeJourCX IJourDansLaGrilleEnIJourCX(int colonne) const;
  // The column of a day. A day off has the one that the next working day has.
  constexpr int IJourCXEnIJourDansLaGrille(TypeJourCX jour, TypeJourCX premierJour = 1) const;

  // The columns that show the days from one to another, in a grid that begins with `premierJourGrille`. False when
  // there are none.
  bool PlageJoursCXToPlageJoursGrille(TypeJourCX premierJour, TypeJourCX dernierJour, int& premiereColonne,
                                      int& derniereColonne, TypeJourCX premierJourGrille = 1) const;
  // Those of so many days: from `jour` on, or the last ones of the seven that begin with it.
  bool PlageJoursCXToPlageJoursGrille(int nombreJours, bool versAvant, int& premiereColonne, int& derniereColonne,
                                      TypeJourCX jour) const;

  // For date pickers: bit n is day n, 0 Sunday, 1 Monday .. 6 Saturday.
  constexpr Cardinal JoursOuvresEnDaysOfWeeks() const { return (FValeur | FValeur >> 7) & 0x7F; }
  constexpr Cardinal JoursNonOuvresEnDaysOfWeeks() const { return ~JoursOuvresEnDaysOfWeeks() & 0x7F; }
  std::string JoursOuvresEnTexte() const;  // "lundi, mardi"

 private:
  static constexpr Cardinal kSemaine = 0xFE;

  Cardinal FValeur = 0;
};

constexpr TypeJourCX TJoursOuvres::IJourDansLaGrilleEnIJourCX(int colonne) const {
  if (colonne < 0) return 1;
  Cardinal reste = FValeur;
  for (; colonne > 0 && reste; --colonne) reste &= reste - 1;
  return reste ? std::countr_zero(reste) : 1;
}

constexpr int TJoursOuvres::IJourCXEnIJourDansLaGrille(TypeJourCX jour, TypeJourCX premierJour) const {
  int colonne = jour - premierJour;
  for (TypeJourCX precedent = premierJour; precedent < jour; ++precedent) colonne -= !EstUnJourOuvre(precedent);
  return colonne;
}
