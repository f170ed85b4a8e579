#pragma once

#include "types/graphisme/couleurs.h"

// Hue, luminance and saturation from 0 to 240, in whole numbers: every program of the school draws the same text
// colour.
struct CouleurHLS {
  int H, L, S;
  bool operator==(const CouleurHLS&) const = default;
};
CouleurHLS RGBVersHLS(TColor couleur);

// What is read best on a coloured background: white on dark colours and on middle blues, black on the others.
TColor CouleurTexteContrastee(TColor fond);
