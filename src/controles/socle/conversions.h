#pragma once

#include <QColor>
#include <QFont>
#include <QPalette>
#include <QRect>
#include <QString>
#include <string>
#include <string_view>

#include "types/graphisme/couleurs.h"

// Between the program's texts, colours, rectangles and fonts and those of Qt. Pixels are logical ones everywhere.

QString EnQt(std::string_view texte);
std::string DepuisQt(const QString& texte);

inline constexpr TColor clBlack = 0x000000;
inline constexpr TColor clWhite = 0xFFFFFF;
inline constexpr TColor clGray = 0x808080;
inline constexpr TColor clSilver = 0xC0C0C0;
inline constexpr TColor clRed = 0x0000FF;
inline constexpr TColor clGreen = 0x008000;
inline constexpr TColor clBlue = 0xFF0000;
inline constexpr TColor clNavy = 0x800000;
inline constexpr TColor clFuchsia = 0xFF00FF;
// Like clBtnFace, these stand for a role of the palette.
inline constexpr TColor clWindow = static_cast<TColor>(0xFF000005);
inline constexpr TColor clWindowText = static_cast<TColor>(0xFF000008);
inline constexpr TColor clHighlight = static_cast<TColor>(0xFF00000D);
inline constexpr TColor clHighlightText = static_cast<TColor>(0xFF00000E);
inline constexpr TColor clBtnShadow = static_cast<TColor>(0xFF000010);
inline constexpr TColor clGrayText = static_cast<TColor>(0xFF000011);
inline constexpr TColor cl3DLight = static_cast<TColor>(0xFF000016);
inline constexpr TColor clInfoBk = static_cast<TColor>(0xFF000018);

QColor EnQt(TColor couleur);  // a role is that of the application's palette
QColor EnQt(TColor couleur, const QPalette& palette);
TColor DepuisQt(const QColor& couleur);

// The right and bottom edges are outside, unlike those of a QRect.
struct TRect {
  int Left = 0;
  int Top = 0;
  int Right = 0;
  int Bottom = 0;

  int Width() const { return Right - Left; }
  int Height() const { return Bottom - Top; }
  bool EstVide() const { return Width() <= 0 || Height() <= 0; }
  bool Contient(QPoint point) const {
    return point.x() >= Left && point.x() < Right && point.y() >= Top && point.y() < Bottom;
  }
  bool operator==(const TRect&) const = default;
};
inline QRect EnQt(const TRect& rect) { return {rect.Left, rect.Top, rect.Width(), rect.Height()}; }
inline TRect DepuisQt(const QRect& rect) {
  return {rect.x(), rect.y(), rect.x() + rect.width(), rect.y() + rect.height()};
}

// As it stands, the house style.
struct TFont {
  std::string Name = "Arial";
  int Size = 8;  // points of a pixel and a half
  TColor Color = clBlack;
  TFontStyles Style;
  bool operator==(const TFont&) const = default;
};
inline constexpr TFontStyles kGras{TFontStyle::fsBold};
QFont EnQt(const TFont& police);
TFont DepuisQt(const QFont& police, TColor couleur);

// Qt keeps the colour of a control's text in its palette.
void SetFont(QWidget& controle, const TFont& police);
TFont GetFont(const QWidget& controle);
void SetPalette(QWidget& controle, QPalette palette);  // the colour that SetFont gave stays
