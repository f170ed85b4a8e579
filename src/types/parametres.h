#pragma once

#include "fondation/parametres.h"
#include "types/duree.h"
#include "types/methodesdomaine.h"

using TParametreDuree = TParametre<TypeDuree>;
using TParametreDomaine = TParametre<TypeDomaine>;
