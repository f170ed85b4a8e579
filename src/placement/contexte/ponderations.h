#pragma once

#include "plateforme/types.h"

// What makes one free place better than another.
struct TypePonderationsCalculateur {
  Integer Esthetique = 10;
  Integer Regroupement = 30;  // in percent, of the squared lengths of free stretches
  Integer TrouProf = -10;     // for each place between two courses of a teacher
  Integer TrouClasse = -10;   // the same for the other resources
  Integer JourneeLibre = 50;
  Integer DemiHeureStupide = 0;  // an even duration that begins at an odd place of the day
  Integer VoeuRessource = 15;
  Integer VoeuCours = 50;
  Integer RegroupementMatiere = -10;
};
