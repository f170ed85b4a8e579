/*
 * Paints a letterhead in layers: background, picture, optional frame, then the lines of text in
 * the room that the picture leaves. The rectangle returned by the picture step decides where that
 * room begins, even when no picture is shown. Each line is then given its own font, cut to the
 * width, aligned and placed below the one before.
 */
#include "fenetres/dessins/logo.h"

#include <algorithm>
#include <cmath>
#include <cstdint>

#include "controles/peau/utilitaires_affichage.h"
#include "fenetres/dessins/dessin_imp.h"
#include "plateforme/valeur_provisoire.h"

namespace {

constexpr int kPartsEnLargeur = 252, kPartsEnHauteur = 84;
constexpr double kPixelsParPouce = 108;  // of a TFont, whose point is a pixel and a half

// A base may hold any size.
int PartDe(int etendue, int demandee, Cardinal stockee, int parts) {
  // Sizes are counted in parts of the rectangle: 126 of 252 parts across 500 pixels gives 250. The
  // product is made in 64 bits and capped at 1048576, so a huge stored size still fits an int.
  const std::int64_t taille = demandee < 0 ? std::int64_t{stockee} : demandee;
  return static_cast<int>(std::min<std::int64_t>(taille * etendue / parts, 1 << 20));
}

TRect DessinerImageDuLogo(const TypeParametresEtablissementEntete& entete, TCanvas& destin, const TRect& rect,
                          const OptionsLogo& options) {
  // An empty rectangle in the top left corner leaves the whole width and height to the text.
  if (!entete.AfficherLeLogo) return {rect.Left, rect.Top, rect.Left, rect.Top};
  const TRect place{rect.Left, rect.Top,
                    rect.Left + PartDe(rect.Width(), options.TailleHorizontale, entete.TailleR, kPartsEnLargeur),
                    rect.Top + PartDe(rect.Height(), options.TailleVerticale, entete.TailleB, kPartsEnHauteur)};
  // Data that cannot be decoded gives a null image, which draws nothing; the place is still
  // returned, so the text does not move.
  const QImage image = QImage::fromData(QByteArrayView(entete.BitmapLogo), "BMP");
  if (options.Imprime) {
    TDessinImp::DessinerImageSurCanvas(destin, place, {}, image);
  } else if (!place.EstVide()) {
    destin.drawImage(EnQt(place), image);
  }
  return place;
}

TFont PoliceDeLigne(const TypeInfosLogo& entete, std::size_t ligne, const OptionsLogo& options) {
  TFont police{entete.Police[ligne == 0 ? 0 : 1], entete.Height[ligne], entete.Couleur[ligne]};
  // At 216 dots an inch the factor is 2, and a size of 10 becomes 20. Print keeps the stored size.
  if (options.YRes >= 1 && !options.Imprime) {
    police.Size = static_cast<int>(std::lrint(police.Size * (options.YRes / kPixelsParPouce)));
  }
  // The bits are 1, 2 and 4 in this order: a style of 3 is italic and bold.
  for (int bit = 1; const TFontStyle style : {TFontStyle::fsItalic, TFontStyle::fsBold, TFontStyle::fsUnderline}) {
    if ((entete.Style[ligne] & bit) != 0) police.Style.Ajouter(style);
    bit *= 2;
  }
  return police;
}

std::string CouperLigne(TCanvas& destin, const std::string& texte, int largeur) {
  if (destin.TextWidth(texte) <= largeur) return texte;
  const std::string debut = TQoEcrireTexte::Truncate(texte, destin.Font, largeur, "");
  return destin.TextWidth(debut) < largeur ? debut : "";
}

void EcrireLignes(const TypeInfosLogo& entete, TCanvas& destin, const TRect& zone, const OptionsLogo& options) {
  const int marge = destin.TextWidth("w");
  int decalage = std::min(zone.Height(), 10);
  for (std::size_t ligne = 0; ligne < entete.Texte.size(); ++ligne) {
    if (entete.Texte[ligne].empty()) continue;
    // Set before the measuring below, so that widths and heights are those of this line's font;
    // the former font returns at the end of the turn.
    const ValeurProvisoire police(destin.Font, PoliceDeLigne(entete, ligne, options));
    const std::string texte = CouperLigne(destin, entete.Texte[ligne], zone.Width());
    const int libre = zone.Width() - 2 * marge - destin.TextWidth(texte);
    const int retrait = entete.AlignementTexte == at_Droit    ? libre
                        : entete.AlignementTexte == at_Centre ? libre / 2
                                                              : 0;
    destin.TextOut(zone.Left + marge + retrait, zone.Top + decalage, texte);
    // An empty line never gets here and takes no height. The offset stops at the bottom of the
    // zone.
    decalage = std::min(decalage + destin.TextHeight(), zone.Height());
  }
}

}  // namespace

void CreationLogo(const TypeParametresEtablissementEntete& entete, TCanvas& destin, const TRect& rect,
                  const OptionsLogo& options) {
  destin.FillRect(rect);
  const TRect image = DessinerImageDuLogo(entete, destin, rect, options);
  if (entete.AffichageCadre) {
    // Framed after the picture, which would otherwise cover the border.
    destin.Pen = {clBlack, 1};
    TDessinImp::EncadrerRect(destin, rect);
  }
  const TRect zone = entete.AffichageADroite ? TRect{image.Right, rect.Top, rect.Right, rect.Bottom}
                                             : TRect{rect.Left, image.Bottom, rect.Right, rect.Bottom};
  if (entete.AfficherLeTexte && !zone.EstVide()) EcrireLignes(entete, destin, zone, options);
}
