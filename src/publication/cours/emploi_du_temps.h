#pragma once

#include "publication/appel.h"

namespace THttpDonneesEmploiDuTemps {

// FonctionEmploiDuTemps: the courses of a resource, and of those that share its timetable, in some weeks.
void ListeCours(Appel& a);
// FonctionRenvoyerKRTCoursMultiple: those that stand behind one box, because they overlap.
void ListeCoursSurIntervalle(Appel& a);

}  // namespace THttpDonneesEmploiDuTemps
