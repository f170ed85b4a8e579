#pragma once

#include "regles/web/parametres_publication.h"

class TBaseXiCX;

// What the school lets teachers enter on the web: their pages show it, the main server holds them to it.

// From 1 on in the school year. In summer, before it begins, the present week is below that.
int GetSemaineCourante(const TBaseXiCX& base, TDateTime jour);

// Those whose unavailabilities a teacher may change on that day.
TypeDomaine SemainesOuvertesAuxIndisponibilites(const TBaseXiCX& base, const ParametresPublication& parametres,
                                                TDateTime jour);

CategoriePublication ReglagesReservation(const ParametresPublication& parametres);

namespace THttpParametres {
// In spite of its name, the setting tells that holidays make a booking invalid.
bool AutoriserJourFerieInvalide(const TBaseXiCX& base);
}  // namespace THttpParametres
