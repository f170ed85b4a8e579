#pragma once

#include <string>

#include "plateforme/types.h"

class TBaseXiCX;

// How many students it has, entered or counted as the base is set; how many people a room takes.
Cardinal EffectifRessource(const TBaseXiCX& base, Cardinal ressource);
// The most who come in one week. Those of a group are counted with it, and no more in the later weeks.
Cardinal EffectifCalculeCours(const TBaseXiCX& base, Cardinal cours);
// How many students a course has, entered or counted; "-" when nobody knows.
std::string TexteEffectifCours(const TBaseXiCX& base, Cardinal cours);
