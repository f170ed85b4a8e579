#include "domaine/parametresconfiguration.h"

void TParametresConfiguration::Reglages(FluxReglages&, TypeParametresConfiguration&) const {}
void TParametresConfiguration::Section(FluxParametres&, TypeParametresConfiguration&) const {}
