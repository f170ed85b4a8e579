#include "domaine/parametresdemipension.h"

void TParametresDemiPension::Reglages(FluxReglages&, TypeParametresDemiPension&) const {}
void TParametresDemiPension::Section(FluxParametres&, TypeParametresDemiPension&) const {}
