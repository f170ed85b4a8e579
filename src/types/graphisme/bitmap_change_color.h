#pragma once

#include <map>
#include <optional>
#include <span>

#include "types/graphisme/couleurs.h"
#include "types/graphisme/geometrie.h"

// Tints an image: given colours become others, and the rest follow along curves of brightness and saturation drawn
// through these. White and black stay.
class TBitmapChangeColor {
 public:
  bool Transparent = true;  // leaves the pixels of TransparentColor
  TColor TransparentColor = 0xFF00FF;
  bool IgnoreNiveauxGris = true;
  bool ChangeSeulementCouleursDuJeuDeCouleur = false;  // the given colours alone

  void AjouterCouleursEnCorrespondance(TColor source, TColor destination) {
    FAssociationCouleurs[source] = destination;
  }
  // The curves are drawn from the colours given before the first image, and kept until Clear. False without pixels.
  bool ChangeImage(std::span<TypeCouleurRGB> pixels);
  void Clear();

 private:
  void ConstruireCourbes();
  std::optional<TColor> NouvelleCouleur(TColor couleur);

  double FTeinte = 0;
  TDroitesParMorceaux FCourbeValeur;
  TDroitesParMorceaux FCourbeSaturation;
  std::map<TColor, TColor> FAssociationCouleurs;  // grows with each colour worked out
};
