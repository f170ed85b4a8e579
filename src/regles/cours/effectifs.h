#pragma once

#include <string>

#include "plateforme/types.h"

class TBaseXiCX;

// How many students it has, entered or counted as the base is set; how many people a room takes.
Cardinal EffectifRessource(const TBaseXiCX& base, Cardinal ressource);
// How many students a course has, entered or counted; "-" when nobody knows.
std::string TexteEffectifCours(const TBaseXiCX& base, Cardinal cours);
