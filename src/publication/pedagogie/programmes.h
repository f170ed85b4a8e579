#pragma once

#include "publication/appel.h"

// PageProgramme: what a teacher plans for his classes, with his documents and his timetable.
void PageProgrammesProfesseur(Appel& a);
// PageProgramme_TousLesDocumentsJoints: the documents of all teachers.
void PageDocumentsJoints(Appel& a);
