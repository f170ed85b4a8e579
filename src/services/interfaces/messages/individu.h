#pragma once

#include "domaine/base_xi.h"
#include "domaine/documents/message.h"
#include "liaison/services/parametres.h"

// A teacher, a student or a guardian, as the TypeGenreIndividuMessage at that place among the parameters says.
template <std::size_t Genre>
using NumeroIndividu = NumeroSelon<Genre, TXiRessource, TXiEleve, TXiResponsable>;
