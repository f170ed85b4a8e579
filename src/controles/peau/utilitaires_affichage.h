#pragma once

#include <span>
#include <string>

#include "controles/socle/canvas.h"

class QAbstractButton;
class QComboBox;

class TQoRetaillageObjet {
 public:
  TQoRetaillageObjet() = delete;

  // `selonCharte` also gives the font and the height of the house style.
  static void RetaillerComboFonctionContenu(QComboBox& combo, bool selonCharte);
  static void RetaillerBoutonPourTexte(QAbstractButton& bouton, std::string_view texte, bool selonCharte);
  static int LargeurTexteSelonPolice(const TFont& police, std::string_view texte);
  static int HauteurTexteSelonPolice(const TFont& police);
};

class TQoDessinerObjet {
 public:
  TQoDessinerObjet() = delete;

  // Through the colours at even distances. From the painter's origin: the rectangle gives only the size.
  static void DrawGradient(QPainter& peintre, const TRect& rect, bool horizontal, std::span<const TColor> couleurs);
  // Slanted stripes of `espacement` pixels, `epaisseur` pixels apart.
  static void DessinerHachures(QPainter& peintre, const TRect& rect, int espacement, int epaisseur, TColor couleur);
};

class TQoEcrireTexte {
 public:
  TQoEcrireTexte() = delete;

  // On one line unless `format` has Qt::TextWordWrap. A centred text that is too wide shows its beginning.
  static void AfficherChaineDansCanvas(TCanvas& canvas, TRect rect, std::string_view texte, int format);
  static std::string DoublerEperluette(std::string_view texte);  // for a caption made of data
  // Narrower than `taille` pixels, with the suffix when it was cut; whole when not even one character would fit.
  static std::string Truncate(std::string_view texte, const TFont& police, int taille, std::string_view suffixe);
  // Loses its middle: the head and the last two names go last.
  static std::string TruncatePath(std::string_view chemin, const TFont& police, int taille);
};
