#pragma once

#include "services/interfaces/eleves/eleve.h"

// The operations that put students into resources and take them out.
void DefinirAffectations(IServiceEleve& s, TServiceCX& c);

// Takes him out of every resource, and answers these: they are still to be counted again.
TCardinalDynArray RetirerEleveDePartout(const TServiceCX& c, Cardinal eleve);
void RecompterLesEleves(const TServiceCX& c, const TCardinalDynArray& ressources);  // of each once
