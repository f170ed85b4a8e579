#pragma once

#include "publication/appel.h"

namespace THttpDonneesDateDebutDesCours {

// FonctionDateDebutCours: when each subject begins and ends for a resource or a student and, on demand, every session.
// Teachers see each public on its own.
void Donnees(Appel& a);

}  // namespace THttpDonneesDateDebutDesCours
