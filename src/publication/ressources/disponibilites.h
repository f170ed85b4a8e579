#pragma once

#include "publication/appel.h"

// FonctionDisponibilite: for each day and half-day of the week, in which weeks a teacher is not available, and in which
// he has courses.
void PageDisponibilite(Appel& a);
