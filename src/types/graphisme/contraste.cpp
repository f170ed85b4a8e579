/*
 * Picks black or white text for a background from its hue and luminance, computed in integers.
 * Negative colours are first looked up in a fixed table, so the answer does not follow the
 * settings of the desktop. Saturation is worked out but plays no part in the choice.
 */
#include "types/graphisme/contraste.h"

#include <algorithm>
#include <iterator>

namespace {

// By their number, as a desktop has them that nobody has changed.
constexpr TColor kCouleursSysteme[] = {0xC8C8C8, 0x000000, 0xD1B499, 0xDBCDBF, 0xF0F0F0, 0xFFFFFF, 0x646464,
                                       0x000000, 0x000000, 0x000000, 0xB4B4B4, 0xFCF7F4, 0xABABAB, 0xD77800,
                                       0xFFFFFF, 0xF0F0F0, 0xA0A0A0, 0x6D6D6D, 0x000000, 0x000000, 0xFFFFFF};

TColor Resoudre(TColor couleur) {
  if (couleur >= 0) return couleur;
  // The low byte is the index: clBtnFace, 0xFF00000F, gives entry 15, 0xF0F0F0.
  const auto numero = static_cast<std::size_t>(couleur & 0xFF);
  return numero < std::size(kCouleursSysteme) ? kCouleursSysteme[numero] : 0;
}

}  // namespace

CouleurHLS RGBVersHLS(TColor couleur) {
  const TypeCouleurRGB rvb = TUtilitairesCouleur::GetRGB(Resoudre(couleur));
  const int rouge = rvb.Rouge, vert = rvb.Vert, bleu = rvb.Bleu;
  const int haut = std::max({rouge, vert, bleu}), bas = std::min({rouge, vert, bleu}), ecart = haut - bas;
  const int luminance = ((haut + bas) * 240 + 255) / 510;
  // Hue 160 puts greys on the side of the blues: 0x808080 has luminance 120 and takes white text.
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
  // At the same luminance of 120, pure red (hue 0) takes black and pure blue (hue 160) white.
  return hls.L <= 90 || (hls.L < 161 && hls.H > 120) ? 0xFFFFFF : 0;
}
