#pragma once

#include <QPainter>
#include <optional>

#include "controles/socle/conversions.h"

// A painter with a current brush, pen and font, which drawing procedures change as they go.
class TCanvas : public QPainter {
 public:
  explicit TCanvas(QWidget& controle);  // inside its paint event; starts with its font
  explicit TCanvas(QImage& image);

  struct TBrush {
    TColor Color = clWhite;
  } Brush;
  struct TPen {
    TColor Color = clBlack;
    int Width = 1;
  } Pen;
  TFont Font;

  QColor Couleur(TColor couleur) const { return EnQt(couleur, FPalette); }

  void FillRect(const TRect& rect);   // with the brush
  void FrameRect(const TRect& rect);  // with the brush too, one pixel inside
  void MoveTo(int x, int y) { FPosition = {x, y}; }
  void LineTo(int x, int y);  // with the pen, without its last pixel
  void Draw(int x, int y, const QImage& image) { drawImage(x, y, image); }

  int TextWidth(std::string_view texte);
  int TextHeight();
  void TextOut(int x, int y, std::string_view texte);  // from its top left corner
  // Cut at the rectangle. `format` is made of Qt::AlignmentFlag and Qt::TextFlag; "&" shows as it is.
  void DrawText(const TRect& rect, std::string_view texte, int format);

 private:
  void PrendrePolice();

  QPalette FPalette;
  QPoint FPosition;
  std::optional<TFont> FPolicePrise;  // making a QFont for each cell of a list would cost more than its text
};
