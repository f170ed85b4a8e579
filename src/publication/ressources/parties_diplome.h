#pragma once

#include "publication/appel.h"

namespace THttpDonneesListeDeTDEtOptionDuDiplome {

// FonctionListeDeTDEtOptionDuDiplome: the TDs and options of a class, by partition, or those of a student.
void Page(Appel& a);

}  // namespace THttpDonneesListeDeTDEtOptionDuDiplome
