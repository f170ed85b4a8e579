/*
 * Converts ranges of days into ranges of grid columns and lists the working days as text. The form
 * that takes a number of days works out a first and a last day and passes them to the form that
 * takes two days. That one pulls both ends in to working days before it asks for their columns.
 */
#include "domaine/temps/jours_ouvres.h"

#include <algorithm>

bool TJoursOuvres::PlageJoursCXToPlageJoursGrille(TypeJourCX premierJour, TypeJourCX dernierJour, int& premiereColonne,
                                                  int& derniereColonne, TypeJourCX premierJourGrille) const {
  // A week without working days has no columns, and the second loop below stops at nothing but a
  // working day.
  if (FValeur == 0) return false;
  while (!EstUnJourOuvre(premierJour)) {
    // The last day was reached without meeting a working day, so the range shows nothing.
    if (premierJour == dernierJour) return false;
    premierJour = premierJour == 7 ? 1 : premierJour + 1;
  }
  while (!EstUnJourOuvre(dernierJour)) dernierJour = dernierJour <= 1 ? 7 : dernierJour - 1;
  // With Wednesday off and the other days up to Saturday worked, days 3 to 5 shrink to 4 to 5,
  // which are columns 2 and 3.
  premiereColonne = IJourCXEnIJourDansLaGrille(premierJour, premierJourGrille);
  derniereColonne = IJourCXEnIJourDansLaGrille(dernierJour, premierJourGrille);
  return derniereColonne >= premiereColonne;
}

bool TJoursOuvres::PlageJoursCXToPlageJoursGrille(int nombreJours, bool versAvant, int& premiereColonne,
                                                  int& derniereColonne, TypeJourCX jour) const {
  if (nombreJours <= 0) return false;
  // More than seven days count as seven; ecart is the distance between the first and last day,
  // both included.
  const int ecart = std::min(nombreJours, 7) - 1;
  const TypeJourCX premier = versAvant ? jour : jour + 6 - ecart;
  return PlageJoursCXToPlageJoursGrille(premier, versAvant ? jour + ecart : jour + 6, premiereColonne, derniereColonne,
                                        jour);
}

std::string TJoursOuvres::JoursOuvresEnTexte() const {
  std::string texte;
  for (TypeJourCX jour = 1; jour <= 7; ++jour) {
    if (EstUnJourOuvre(jour)) texte += (texte.empty() ? "" : ", ") + TJourCX::JourToStr(jour);
  }
  return texte;
}
