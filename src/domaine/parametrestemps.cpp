#include "domaine/parametrestemps.h"

void TParametresTemps::Reglages(FluxReglages&, TypeParametresTemps&) const {}
void TParametresTemps::Section(FluxParametres&, TypeParametresTemps&) const {}
