#include "services/verification/verification.h"

#include "regles/verification/verification.h"
#include "services/service_cx.h"

bool TesterCoursNumero(TServiceCX& c, Cardinal cours, Reparation) { return AnomaliesDuCours(c.Base, cours).empty(); }
