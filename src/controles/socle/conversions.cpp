/*
 * Converts texts, colours and fonts between the program and Qt, and keeps the text colour of a
 * control across changes of palette. A negative TColor names a role and needs a palette to become
 * a real colour. SetFont therefore stores the TColor itself on the control, and SetPalette works
 * it out again for each palette it is given.
 */
#include "controles/socle/conversions.h"

#include <QVariant>
#include <QWidget>

namespace {

constexpr char kCouleurDeSaPolice[] = "couleurDeSaPolice";

}  // namespace

QString EnQt(std::string_view texte) { return QString::fromUtf8(texte.data(), static_cast<qsizetype>(texte.size())); }

std::string DepuisQt(const QString& texte) { return texte.toStdString(); }

QColor EnQt(TColor couleur) {
  // Only negative values go to the overload with a palette, which sends back only the others, so
  // the two cannot call each other endlessly.
  if (couleur < 0) return EnQt(couleur, QPalette());
  const TypeCouleurRGB rvb = TUtilitairesCouleur::GetRGB(couleur);
  return {rvb.Rouge, rvb.Vert, rvb.Bleu};
}

QColor EnQt(TColor couleur, const QPalette& palette) {
  switch (couleur) {
    case clWindow:
      return palette.color(QPalette::Base);
    case clWindowText:
      return palette.color(QPalette::Text);
    case clHighlight:
      return palette.color(QPalette::Highlight);
    case clHighlightText:
      return palette.color(QPalette::HighlightedText);
    case clBtnShadow:
      return palette.color(QPalette::Mid);
    case clGrayText:
      return palette.color(QPalette::Disabled, QPalette::Text);
    case cl3DLight:
      return palette.color(QPalette::Midlight);
    case clInfoBk:
      return palette.color(QPalette::ToolTipBase);
    default:
      // A negative value without a case of its own takes the window's background.
      return couleur < 0 ? palette.color(QPalette::Window) : EnQt(couleur);
  }
}

TColor DepuisQt(const QColor& couleur) {
  return TUtilitairesCouleur::SetRGB(couleur.red(), couleur.green(), couleur.blue());
}

QFont EnQt(const TFont& police) {
  QFont resultat(EnQt(police.Name));
  // Size 8 gives 12 pixels and 9 gives 13. Qt refuses a pixel size of zero or less, hence the
  // minimum.
  resultat.setPixelSize(std::max(police.Size * 3 / 2, 1));
  resultat.setBold(police.Style.Contient(TFontStyle::fsBold));
  resultat.setItalic(police.Style.Contient(TFontStyle::fsItalic));
  resultat.setUnderline(police.Style.Contient(TFontStyle::fsUnderline));
  resultat.setStrikeOut(police.Style.Contient(TFontStyle::fsStrikeOut));
  return resultat;
}

TFont DepuisQt(const QFont& police, TColor couleur) {
  // Rounds up to undo the division above: 12 pixels give 8 again, and 13 give 9. A font set in
  // points has a pixel size of -1, and its point size is taken as it is.
  const int taille = police.pixelSize() > 0 ? (police.pixelSize() * 2 + 2) / 3 : police.pointSize();
  TFont resultat{DepuisQt(police.family()), taille, couleur};
  if (police.bold()) resultat.Style.Ajouter(TFontStyle::fsBold);
  if (police.italic()) resultat.Style.Ajouter(TFontStyle::fsItalic);
  if (police.underline()) resultat.Style.Ajouter(TFontStyle::fsUnderline);
  if (police.strikeOut()) resultat.Style.Ajouter(TFontStyle::fsStrikeOut);
  return resultat;
}

void SetFont(QWidget& controle, const TFont& police) {
  controle.setFont(EnQt(police));
  // Must come before SetPalette, which reads this property to colour the text.
  controle.setProperty(kCouleurDeSaPolice, police.Color);
  SetPalette(controle, controle.palette());
}

void SetPalette(QWidget& controle, QPalette palette) {
  if (const QVariant couleur = controle.property(kCouleurDeSaPolice); couleur.isValid()) {
    const QColor encre = EnQt(couleur.value<TColor>(), palette);
    // The disabled group is left out, so a disabled control keeps the palette's own text colour.
    for (const auto groupe : {QPalette::Active, QPalette::Inactive}) {
      palette.setColor(groupe, controle.foregroundRole(), encre);
    }
  }
  controle.setPalette(palette);
}

TFont GetFont(const QWidget& controle) {
  // The colour comes from the palette, already worked out: a role given to SetFont comes back as a
  // plain RGB value.
  return DepuisQt(controle.font(), DepuisQt(controle.palette().color(QPalette::Active, controle.foregroundRole())));
}
