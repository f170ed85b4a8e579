#include "services/cours/cours.h"

void DefinirProprietesDesCours(IServiceCours&, TServiceCX&) {}
