#pragma once

#include "publication/fonction.h"

// The first call of a session: what the browser must know of the school, of the space and of its own session. Of a
// space that is not published it learns nothing, and the session is over (see EstPublieEspace).
extern const Fonction kFonctionParametres;

// Parts of that answer.
void GetParametresGeneraux(Appel& a);            // "ParametreGeneral": the year, the hours of the day
void SerialiserParametresPublication(Appel& a);  // the published settings that the space may see
