#pragma once

#include "services/cours/cours.h"

// In which weeks a course takes place, and who attends it then.

void DefinirDomainesDesCours(IServiceCours& s, TServiceCX& c);
void DefinirMobiliteDesCours(IServiceCours& s, TServiceCX& c);
void DefinirRessourcesDesCours(IServiceCours& s, TServiceCX& c);
