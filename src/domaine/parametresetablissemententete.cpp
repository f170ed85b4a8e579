#include "domaine/parametresetablissemententete.h"

void TParametresEtablissementEntete::Reglages(FluxReglages&, TypeParametresEtablissementEntete&) const {}
void TParametresEtablissementEntete::Section(FluxParametres&, TypeParametresEtablissementEntete&) const {}
