#include "domaine/parametressite.h"

void TParametresSite::Reglages(FluxReglages&, TypeParametresSite&) const {}
void TParametresSite::Section(FluxParametres&, TypeParametresSite&) const {}
