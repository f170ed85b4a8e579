#include "domaine/parametrestaches.h"

void TParametresParametresTaches::Reglages(FluxReglages&, TypeParametresParametresTaches&) const {}
void TParametresParametresTaches::Section(FluxParametres&, TypeParametresParametresTaches&) const {}
