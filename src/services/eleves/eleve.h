#pragma once

#include "services/interfaces/eleves/eleve.h"

// The operations that put students into resources and take them out.
void DefinirAffectations(IServiceEleve& s, TServiceCX& c);
