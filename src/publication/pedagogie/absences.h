#pragma once

#include "publication/appel.h"

namespace THttpDonneesAbsence {

// PageSaisieAbsence: the students of a course with their absences of that day, for the teacher who enters more.
void Page(Appel& a);
// PageReleveAbsence: all absences of a student, with what he missed of each subject.
void PageReleve(Appel& a);

}  // namespace THttpDonneesAbsence
