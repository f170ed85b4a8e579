/*
 * Recolours pixels in place through one map that holds the given pairs and, later, the colours
 * worked out. The first image with pixels turns the pairs into two curves, old brightness to new
 * and old saturation to new. A colour without a pair takes the hue kept in FTeinte and reads the
 * rest from the curves. Pairs added later still replace their own colour but no longer bend the
 * curves, until Clear.
 */
#include "types/graphisme/bitmap_change_color.h"

bool TBitmapChangeColor::ChangeImage(std::span<TypeCouleurRGB> pixels) {
  if (pixels.empty()) return false;
  // Built once: the map soon holds computed colours too, which must not shape the curves.
  if (FCourbeValeur.NombrePoints() == 0) ConstruireCourbes();
  for (TypeCouleurRGB& pixel : pixels) {
    if (const auto couleur = NouvelleCouleur(TUtilitairesCouleur::SetRGB(pixel))) {
      pixel = TUtilitairesCouleur::GetRGB(*couleur);
    }
  }
  return true;
}

void TBitmapChangeColor::Clear() {
  FAssociationCouleurs.clear();
  FCourbeValeur.Clear();
  FCourbeSaturation.Clear();
}

void TBitmapChangeColor::ConstruireCourbes() {
  for (const auto& [source, destination] : FAssociationCouleurs) {
    const CouleurHSV avant = TUtilitairesCouleur::RGBtoHSV(source);
    const CouleurHSV apres = TUtilitairesCouleur::RGBtoHSV(destination);
    FCourbeValeur.AjoutePoint(avant.Valeur, apres.Valeur);
    FCourbeSaturation.AjoutePoint(avant.Saturation, apres.Saturation);
    if (FTeinte == 0 && apres.Teinte != 360) FTeinte = apres.Teinte;  // 360 is the same red, but not to HSVtoRGB
  }
  // Added last, because AjoutePoint ignores a second point at the same X: a pair already placed at
  // 0 or 100 keeps its value.
  for (const double extreme : {0, 100}) {
    FCourbeValeur.AjoutePoint(extreme, extreme);
    FCourbeSaturation.AjoutePoint(extreme, extreme);
  }
}

std::optional<TColor> TBitmapChangeColor::NouvelleCouleur(TColor couleur) {
  constexpr TColor kBlanc = 0xFFFFFF;
  if (Transparent && couleur == TransparentColor) return {};
  if (IgnoreNiveauxGris && TUtilitairesCouleur::EstUnNiveauDeGris(couleur)) return {};
  if (couleur == 0 || couleur == kBlanc) return {};
  const auto connue = FAssociationCouleurs.find(couleur);
  if (connue != FAssociationCouleurs.end()) return connue->second;
  if (ChangeSeulementCouleursDuJeuDeCouleur) return {};
  const CouleurHSV avant = TUtilitairesCouleur::RGBtoHSV(couleur);
  const auto saturation = FCourbeSaturation.CalculeYFromX(avant.Saturation);
  const auto valeur = FCourbeValeur.CalculeYFromX(avant.Valeur);
  if (!saturation || !valeur) return {};
  const TColor nouvelle = TUtilitairesCouleur::HSVtoRGB({FTeinte, *saturation, *valeur});
  FAssociationCouleurs.emplace(couleur, nouvelle);
  return nouvelle;
}
