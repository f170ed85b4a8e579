#pragma once

#include "fondation/valeurs/parametres.h"
#include "types/semaines/methodes_domaine.h"
#include "types/temps/duree.h"

using TParametreDuree = TParametre<TypeDuree>;
using TParametreDomaine = TParametre<TypeDomaine>;
