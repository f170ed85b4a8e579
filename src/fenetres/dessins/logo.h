// Only the product's other programs use it.
#pragma once

#include "controles/socle/canvas.h"
#include "domaine/parametres/etablissement_entete.h"

struct OptionsLogo {
  bool Imprime = false;
  int YRes = 0;                                      // dots an inch of a preview; 0: texts have their stored size
  int TailleHorizontale = -1, TailleVerticale = -1;  // of the picture, as TailleR and TailleB; negative: those
};

// Draws the letterhead in the rectangle, on the colour of the brush.
void CreationLogo(const TypeParametresEtablissementEntete& entete, TCanvas& destin, const TRect& rect,
                  const OptionsLogo& options = {});
