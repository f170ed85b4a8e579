#pragma once

#include "fondation/resultats/resultat.h"

// A required reference that is empty in the file itself: it is told, but written again it is the same.
struct TErreurReferenceVide : TErreur {
  using TErreur::TErreur;
};

// Whether what a reading or a writing has answered tells of something that went lost in between.
bool TraduitUnePerte(const IResultat& resultat);
