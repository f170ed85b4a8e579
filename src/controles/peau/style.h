#pragma once

#include <QProxyStyle>

#include "types/graphisme/couleurs.h"

// Background CouleurLight, outlines CouleurMoyen1, focus and selection CouleurFoncee, white fields and pages.
QPalette PaletteDe(const TJeuxCouleurs& jeu);

// The skin: flat faces with a thin outline, drawn from the palette of each control.
class Style : public QProxyStyle {
 public:
  Style();

  using QProxyStyle::polish;
  void polish(QWidget* controle) override;
  int pixelMetric(PixelMetric mesure, const QStyleOption* option, const QWidget* controle) const override;
  int styleHint(StyleHint indication, const QStyleOption* option, const QWidget* controle,
                QStyleHintReturn* retour) const override;
  QSize sizeFromContents(ContentsType type, const QStyleOption* option, const QSize& contenu,
                         const QWidget* controle) const override;
  QRect subElementRect(SubElement element, const QStyleOption* option, const QWidget* controle) const override;
  QRect subControlRect(ComplexControl type, const QStyleOptionComplex* option, SubControl partie,
                       const QWidget* controle) const override;
  void drawPrimitive(PrimitiveElement element, const QStyleOption* option, QPainter* peintre,
                     const QWidget* controle) const override;
  void drawControl(ControlElement element, const QStyleOption* option, QPainter* peintre,
                   const QWidget* controle) const override;
  void drawComplexControl(ComplexControl type, const QStyleOptionComplex* option, QPainter* peintre,
                          const QWidget* controle) const override;
};

class QStyleOptionButton;
QColor CouleurTexteBouton(const QStyleOptionButton& option);  // on the face that the style gives it
