#pragma once

#include "plateforme/types.h"

class TServiceCX;

enum class Reparation : bool { Sans, Avec };

// Whether a course and its family are consistent; true for one that does not exist, and while the whole base is being
// verified. The causes of what is found are marked on the courses.
bool TesterCoursNumero(TServiceCX& c, Cardinal cours, Reparation reparation = Reparation::Sans);
