#pragma once

#include "types/graphisme/couleurs.h"

// What is read best on a coloured background: white on dark colours and on middle blues, black on the others.
TColor CouleurTexteContrastee(TColor fond);
