#include "types/graphisme/contraste.h"

#include <algorithm>

namespace {

// Hue and luminance from 0 to 240, in whole numbers: every program of the school draws the same text colour.
struct TeinteEtLuminance {
  int Teinte, Luminance;
};

TeinteEtLuminance TeinteEtLuminanceDe(TypeCouleurRGB couleur) {
  const int rouge = couleur.Rouge, vert = couleur.Vert, bleu = couleur.Bleu;
  const int haut = std::max({rouge, vert, bleu}), bas = std::min({rouge, vert, bleu}), ecart = haut - bas;
  const int luminance = ((haut + bas) * 240 + 255) / 510;
  if (ecart == 0) return {160, luminance};
  const auto distance = [&](int composante) { return ((haut - composante) * 40 + ecart / 2) / ecart; };
  const int teinte = haut == rouge  ? distance(bleu) - distance(vert)
                     : haut == vert ? 80 + distance(rouge) - distance(bleu)
                                    : 160 + distance(vert) - distance(rouge);
  return {teinte < 0 ? teinte + 240 : teinte, luminance};
}

}  // namespace

TColor CouleurTexteContrastee(TColor fond) {
  const auto [teinte, luminance] = TeinteEtLuminanceDe(TUtilitairesCouleur::GetRGB(fond));
  return luminance <= 90 || (luminance < 161 && teinte > 120) ? 0xFFFFFF : 0;
}
