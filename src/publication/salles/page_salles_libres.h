#pragma once

#include "publication/appel.h"

namespace THttpDonneesSallesLibres {

// FonctionSallesLibres: which rooms are free, hour by hour, in all of the weeks that were asked for.
void Page(Appel& a);

}  // namespace THttpDonneesSallesLibres
