/*
 * Recolours named pictures so that they follow a colour set. A tint pairs the seven shades of a
 * source set with those of a target set by their place in an array, then Teindre lets
 * TBitmapChangeColor rewrite the pixels and puts their opacity back. A reference copy kept beside
 * each picture lets a change of set start again from there rather than from an earlier tint.
 */
#include "controles/peau/skin_data.h"

#include <fmt/ranges.h>

#include <algorithm>

#include "controles/peau/images.h"
#include "controles/socle/skinnable.h"
#include "types/graphisme/bitmap_change_color.h"

namespace {

// The place in this array is what pairs a shade with its counterpart, so both sides of a tint must
// come from here. The first one also decides the grey test in ChangeCouleurBitmap.
std::array<TColor, 7> DeLaPlusSombre(const TJeuxCouleurs& jeu) {
  return {jeu.CouleurSombre, jeu.CouleurFoncee, jeu.CouleurMoyen2, jeu.CouleurMoyen1,
          jeu.CouleurClaire, jeu.CouleurLegere, jeu.CouleurLight};
}

// This format stores colour and opacity apart and its rows have no padding, so one span covers the
// whole picture. Asking for `bits` detaches the data, which leaves other copies of the QImage as
// they were.
bool Teindre(QImage& image, TBitmapChangeColor& teinture) {
  image.convertTo(QImage::Format_ARGB32);
  const std::span pixels(reinterpret_cast<TypeCouleurRGB*>(image.bits()), image.sizeInBytes() / sizeof(TypeCouleurRGB));
  const std::vector avant(pixels.begin(), pixels.end());
  if (!teinture.ChangeImage(pixels)) return false;
  // The fourth byte, which the tinting clears, is the opacity here.
  for (std::size_t i = 0; i < pixels.size(); ++i) pixels[i].Reserved = avant[i].Reserved;
  return true;
}

}  // namespace

std::string CleJeuxCouleurs(const TJeuxCouleurs& jeu) {
  return fmt::format("{:X}", fmt::join(DeLaPlusSombre(jeu), ""));
}

TQobsSkinData::TQobsSkinData() {
  using enum EnumModeleFont;
  GetFont(MF_PANELTITRE) = {.Color = clWhite, .Style = kGras};
  GetFont(MF_PANELTITRESECONDAIRE) = {.Style = kGras};
  GetFont(MF_PANELTITREDESACTIVE) = {.Color = clWindowText, .Style = kGras};
}

void TQobsSkinData::SetSkinJeuxCouleurs(const TJeuxCouleurs& jeu) {
  // The new set has to be in place before any tinting, because ChangeCouleurImagesSkinnes takes
  // its target from the field.
  const TJeuxCouleurs precedent = std::exchange(FSkinJeuxCouleurs, jeu);
  // Seven shades of value zero stand for "no set yet".
  if (DeLaPlusSombre(precedent) == std::array<TColor, 7>{}) {
    FSkinJeuxCouleursReference = jeu;
    for (ImageSkinnee& image : FListeBitmapSkinnes) image.reference = image.image;
  } else if (ModeGestionImage.Contient(EnumModeImageChangementCouleur::MICC_REFERENCE)) {
    for (ImageSkinnee& image : FListeBitmapSkinnes) image.image = image.reference;
    ChangeCouleurImagesSkinnes(FSkinJeuxCouleursReference);
  } else {
    // The pictures already wear the replaced set, so that one is the source.
    ChangeCouleurImagesSkinnes(precedent);
  }
  TOutilSkinnable::RafraichirControlesDe(*this);
}

void TQobsSkinData::AddImageASkinnee(QImage image, std::string nom, bool changeCouleur, const TJeuxCouleurs& source) {
  image = AvecTransparence(std::move(image), clFuchsia);
  ImageSkinnee& ajoutee = FListeBitmapSkinnes.emplace_back(ImageSkinnee{std::move(nom), image, image});
  if (changeCouleur) ChangeCouleurBitmap(ajoutee.image, source);
}

// For a repeated name the first picture added wins. The pointer outlives later additions, since a
// deque keeps its elements in place when it grows at the end.
const QImage* TQobsSkinData::GetImageSkinnee(std::string_view nom) const {
  const auto trouvee = std::ranges::find(FListeBitmapSkinnes, nom, &ImageSkinnee::nom);
  return trouvee == FListeBitmapSkinnes.end() ? nullptr : &trouvee->image;
}

void TQobsSkinData::RechargerImagesASkinnees() {
  for (ImageSkinnee& image : FListeBitmapSkinnes) {
    image.image = image.reference =
        AvecTransparence(ChargerGraphiqueRessource(ClasseGraphique::TBitmap, image.nom), clFuchsia);
  }
  ChangeCouleurImagesSkinnes();
}

void TQobsSkinData::ChangeCouleurImagesSkinnes(const TJeuxCouleurs& source) {
  for (ImageSkinnee& image : FListeBitmapSkinnes) ChangeCouleurBitmap(image.image, source);
}

bool TQobsSkinData::ChangeCouleurBitmap(QImage& image, const TJeuxCouleurs& source, const TJeuxCouleurs* destination,
                                        bool seulementCouleursDuJeu) const {
  const auto avant = DeLaPlusSombre(source);
  const auto apres = DeLaPlusSombre(destination ? *destination : FSkinJeuxCouleurs);
  TBitmapChangeColor teinture;
  teinture.IgnoreNiveauxGris = !TUtilitairesCouleur::EstUnNiveauDeGris(apres.front());
  teinture.ChangeSeulementCouleursDuJeuDeCouleur = seulementCouleursDuJeu;
  for (std::size_t i = 0; i < avant.size(); ++i) teinture.AjouterCouleursEnCorrespondance(avant[i], apres[i]);
  return Teindre(image, teinture);
}

bool TQobsSkinData::ChangeCouleurBitmap(QImage& image, TColor source, TColor destination, bool seulementCetteCouleur) {
  TBitmapChangeColor teinture;
  teinture.ChangeSeulementCouleursDuJeuDeCouleur = seulementCetteCouleur;
  teinture.AjouterCouleursEnCorrespondance(source, destination);
  return Teindre(image, teinture);
}
