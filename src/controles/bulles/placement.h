#pragma once

#include <QPainterPath>
#include <QRect>

// Where the windows that float over the others go, and their shapes. Rectangles are those of the screen.

enum class TypePositionPointe : std::uint8_t { ppTopLeft, ppTopRight, ppBottomLeft, ppBottomRight };
inline bool EstADroite(TypePositionPointe pointe) {
  return pointe == TypePositionPointe::ppTopRight || pointe == TypePositionPointe::ppBottomRight;
}
inline bool EstEnBas(TypePositionPointe pointe) { return pointe >= TypePositionPointe::ppBottomLeft; }

struct PlaceDeBulle {
  QRect Rect;
  TypePositionPointe Pointe;
  bool operator==(const PlaceDeBulle&) const = default;
};

QRect MoniteurProcheDe(QPoint point);
QRect RamenerDans(QRect rect, const QRect& limites);  // its top left corner shows in any case

// Against the control, on the monitor, with its pointer towards the control.
PlaceDeBulle PositionnerBulle(QRect bulle, const QRect& controle, const QRect& moniteur);
// Three pixels inside the monitor. With `ajuster`, a skinned ghost that lacks room lies left of the point.
PlaceDeBulle PositionnerFantome(QPoint point, QSize taille, const QRect& moniteur, bool skinne, bool ajuster);

// A rounded rectangle that leaves `pointe` pixels of two sides of the window to the pointer at their corner.
QRect CorpsDeBulle(QSize fenetre, TypePositionPointe position, int pointe);
QPainterPath FormeDeBulle(QSize fenetre, TypePositionPointe position, int pointe, int rayon);

// Cuts the window to the shape, and paints it inside a thin outline. Translucency would need a compositor.
void DecouperFenetre(QWidget& fenetre, const QPainterPath& forme);
void PeindreForme(QPainter& peintre, const QPainterPath& forme, const QColor& fond, const QColor& contour);
