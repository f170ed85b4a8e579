#include "domaine/parametreslibelleheure.h"

void TParametresLibelleHeure::Reglages(FluxReglages&, TypeParametresLibelleHeure&) const {}
void TParametresLibelleHeure::Section(FluxParametres&, TypeParametresLibelleHeure&) const {}
