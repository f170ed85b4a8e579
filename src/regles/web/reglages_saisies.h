#pragma once

#include "regles/web/parametres_publication.h"

class TBaseXiCX;

// What the school lets teachers enter on the web: their pages show it, the main server holds them to it.

// Weeks count from 1 in the school year; what lies outside is in no set of weeks.
Cardinal GetSemaineCourante(const TBaseXiCX& base, TDateTime jour);

// Those whose unavailabilities a teacher may change on that day.
TypeDomaine SemainesOuvertesAuxIndisponibilites(const TBaseXiCX& base, const ParametresPublication& parametres,
                                                TDateTime jour);

CategoriePublication ReglagesReservation(const ParametresPublication& parametres);

namespace THttpParametres {
// In spite of its name, the setting tells that holidays make a booking invalid.
bool AutoriserJourFerieInvalide(const TBaseXiCX& base);
}  // namespace THttpParametres
