/*
 * Walks a tree of results for a leaf that is not an empty reference.
 */
#include "moteur/fichiers/pertes.h"

#include <algorithm>

bool TraduitUnePerte(const IResultat& resultat) {
  if (!resultat) return false;
  if (resultat->Fils().empty()) return !dynamic_cast<const TErreurReferenceVide*>(resultat.get());
  return std::ranges::any_of(resultat->Fils(), TraduitUnePerte);
}
