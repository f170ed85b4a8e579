#include "domaine/parametresstatutprofesseur.h"

void TParametresStatutProfesseur::Reglages(FluxReglages&, TypeParametresStatutProfesseur&) const {}
void TParametresStatutProfesseur::Section(FluxParametres&, TypeParametresStatutProfesseur&) const {}
