#include "types/graphisme/contraste.h"

#include <algorithm>

CouleurHLS RGBVersHLS(TColor couleur) {
  const TypeCouleurRGB rvb = TUtilitairesCouleur::GetRGB(couleur);
  const int rouge = rvb.Rouge, vert = rvb.Vert, bleu = rvb.Bleu;
  const int haut = std::max({rouge, vert, bleu}), bas = std::min({rouge, vert, bleu}), ecart = haut - bas;
  const int luminance = ((haut + bas) * 240 + 255) / 510;
  if (ecart == 0) return {160, luminance, 0};
  const int ecartMaximal = luminance <= 120 ? haut + bas : 510 - haut - bas;
  const auto distance = [&](int composante) { return ((haut - composante) * 40 + ecart / 2) / ecart; };
  const int teinte = haut == rouge  ? distance(bleu) - distance(vert)
                     : haut == vert ? 80 + distance(rouge) - distance(bleu)
                                    : 160 + distance(vert) - distance(rouge);
  return {teinte < 0 ? teinte + 240 : teinte, luminance, (ecart * 240 + ecartMaximal / 2) / ecartMaximal};
}

TColor CouleurTexteContrastee(TColor fond) {
  const CouleurHLS hls = RGBVersHLS(fond);
  return hls.L <= 90 || (hls.L < 161 && hls.H > 120) ? 0xFFFFFF : 0;
}
