/*
 * Hands one service and one context to three definers in turn.
 */
#include "services/cours/semaines/semaines.h"

void DefinirSemainesDesCours(IServiceCours& s, TServiceCX& c) {
  DefinirDomainesDesCours(s, c);
  DefinirMobiliteDesCours(s, c);
  DefinirRessourcesDesCours(s, c);
}
