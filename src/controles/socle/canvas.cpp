/*
 * Draws shapes and text on a QPainter from the current Brush, Pen and Font, which callers may
 * change freely between calls. Colours are resolved through the palette at the time of drawing,
 * and the text methods call PrendrePolice first, so that measuring and drawing use the same font.
 */
#include "controles/socle/canvas.h"

#include <QWidget>

TCanvas::TCanvas(QWidget& controle) : QPainter(&controle), Font(GetFont(controle)), FPalette(controle.palette()) {}

TCanvas::TCanvas(QImage& image) : QPainter(&image) {}

void TCanvas::FillRect(const TRect& rect) {
  if (!rect.EstVide()) fillRect(EnQt(rect), Couleur(Brush.Color));
}

void TCanvas::FrameRect(const TRect& rect) {
  if (rect.EstVide()) return;
  FillRect({rect.Left, rect.Top, rect.Right, rect.Top + 1});
  FillRect({rect.Left, rect.Bottom - 1, rect.Right, rect.Bottom});
  FillRect({rect.Left, rect.Top, rect.Left + 1, rect.Bottom});
  FillRect({rect.Right - 1, rect.Top, rect.Right, rect.Bottom});
}

void TCanvas::LineTo(int x, int y) {
  const QPoint depart = std::exchange(FPosition, {x, y});
  const QColor couleur = Couleur(Pen.Color);
  // Gives the lowest pixel covered, leaving out the end point: from 4 to 10 covers 4 to 9, and
  // from 10 to 4 covers 5 to 10.
  const auto debut = [](int de, int a) { return de <= a ? de : a + 1; };
  // As rectangles, level and upright lines cover whole pixels at any scale.
  if (y == depart.y()) {
    fillRect(debut(depart.x(), x), y - Pen.Width / 2, std::abs(x - depart.x()), Pen.Width, couleur);
  } else if (x == depart.x()) {
    fillRect(x - Pen.Width / 2, debut(depart.y(), y), Pen.Width, std::abs(y - depart.y()), couleur);
  } else {
    setPen(QPen(couleur, Pen.Width));
    drawLine(depart, FPosition);
  }
}

int TCanvas::TextWidth(std::string_view texte) {
  PrendrePolice();
  return fontMetrics().horizontalAdvance(EnQt(texte));
}

int TCanvas::TextHeight() {
  PrendrePolice();
  return fontMetrics().height();
}

void TCanvas::TextOut(int x, int y, std::string_view texte) {
  PrendrePolice();
  setPen(Couleur(Font.Color));
  drawText(x, y + fontMetrics().ascent(), EnQt(texte));
}

void TCanvas::DrawText(const TRect& rect, std::string_view texte, int format) {
  if (rect.EstVide()) return;
  PrendrePolice();
  setPen(Couleur(Font.Color));
  drawText(EnQt(rect), format, EnQt(texte));
}

void TCanvas::PrendrePolice() {
  // The colour goes to the painter's pen, not to the QFont. Copying it before the comparison keeps
  // a change of colour alone from building the font again.
  if (FPolicePrise) FPolicePrise->Color = Font.Color;
  if (FPolicePrise == Font) return;
  FPolicePrise = Font;
  setFont(EnQt(Font));
}
