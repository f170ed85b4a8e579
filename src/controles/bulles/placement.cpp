/*
 * Works out where floating windows go and what outline they have, then cuts and paints them.
 * Positions come with the corner that the pointer takes, and the body, the outline and the text
 * area are all derived from that corner. Nothing is kept between calls.
 */
#include "controles/bulles/placement.h"

#include <QBitmap>
#include <QGuiApplication>
#include <QPainter>
#include <QScreen>
#include <QWidget>
#include <algorithm>

#include "controles/socle/conversions.h"

namespace {

constexpr int kMargeDuMoniteur = 3;

TypePositionPointe Pointe(bool aDroite, bool enBas) {
  using enum TypePositionPointe;
  return enBas ? (aDroite ? ppBottomRight : ppBottomLeft) : (aDroite ? ppTopRight : ppTopLeft);
}

}  // namespace

QRect MoniteurProcheDe(QPoint point) {
  const auto distance = [&](const QScreen* ecran) {
    // The distance is how far the point must move to be on the screen: 0 when it is on it, 6 for x
    // = 1925 on a screen that ends at 1919.
    return (RamenerDans({point, QSize(1, 1)}, ecran->geometry()).topLeft() - point).manhattanLength();
  };
  const QList<QScreen*> ecrans = QGuiApplication::screens();
  return ecrans.isEmpty() ? QRect() : std::ranges::min(ecrans, {}, distance)->geometry();
}

QRect RamenerDans(QRect rect, const QRect& limites) {
  rect.moveBottomRight({std::min(rect.right(), limites.right()), std::min(rect.bottom(), limites.bottom())});
  // The left and top come last and so win: a width of 300 within 0 to 199 first goes to -100, then
  // back to 0, and overflows on the right.
  rect.moveTopLeft({std::max(rect.left(), limites.left()), std::max(rect.top(), limites.top())});
  return rect;
}

PlaceDeBulle PositionnerBulle(QRect bulle, const QRect& controle, const QRect& moniteur) {
  const TRect c = DepuisQt(controle);
  // The balloon may touch the control from above or below, but no gap is left between them.
  bulle.moveTop(std::clamp(bulle.top(), c.Top - bulle.height(), c.Bottom));
  bulle = RamenerDans(bulle, moniteur);
  const bool aDroite = bulle.left() < c.Left, enBas = bulle.top() < c.Top;
  // A balloon that juts out on both sides ends at the control's middle: with the middle at 150 and
  // a width of 132 it starts at 18.
  if (aDroite && bulle.right() > controle.right()) bulle.moveLeft((c.Left + c.Right) / 2 - bulle.width());
  if (enBas && bulle.bottom() > controle.bottom()) bulle.moveTop((c.Top + c.Bottom) / 2 - bulle.height());
  return {bulle, Pointe(aDroite, enBas)};
}

PlaceDeBulle PositionnerFantome(QPoint point, QSize taille, const QRect& moniteur, bool skinne, bool ajuster) {
  const QRect limites = moniteur - (QMargins() + kMargeDuMoniteur);
  QRect rect(skinne ? point : point + QPoint(3, 3), taille);
  // On a monitor 1920 wide the limit is 1916. A ghost of 126 at x = 1850 would end at 1975, so it
  // starts at 1724.
  const bool inverser = skinne && ajuster && rect.right() > limites.right();
  if (inverser) rect.translate(-taille.width(), 0);
  return {RamenerDans(rect, limites), Pointe(inverser, true)};
}

QRect CorpsDeBulle(QSize fenetre, TypePositionPointe position, int pointe) {
  // For a pointer of 5 at the bottom left, a window of 126 by 32 has its body at (5, 0), 121 by
  // 27.
  return {QPoint(EstADroite(position) ? 0 : pointe, EstEnBas(position) ? 0 : pointe), fenetre - QSize(pointe, pointe)};
}

QPainterPath FormeDeBulle(QSize fenetre, TypePositionPointe position, int pointe, int rayon) {
  QPainterPath corps, bec;
  corps.addRoundedRect(CorpsDeBulle(fenetre, position, pointe), rayon, rayon);
  if (pointe == 0) return corps;
  const auto depuisLeCoin = [&](int x, int y) {
    return QPointF(EstADroite(position) ? fenetre.width() - x : x, EstEnBas(position) ? fenetre.height() - y : y);
  };
  // The triangle runs from the window's corner to where the rounding ends on both sides: (10, 18),
  // (0, 0) and (18, 10) for a pointer of 10 and a radius of 8.
  bec.addPolygon({{depuisLeCoin(pointe, pointe + rayon), depuisLeCoin(0, 0), depuisLeCoin(pointe + rayon, pointe)}});
  // United, the two have one outline, with no line between body and pointer.
  return corps.united(bec);
}

void DecouperFenetre(QWidget& fenetre, const QPainterPath& forme) {
  // The pixels that it covers by half or more: a region made of its polygon would be lopsided.
  QImage ombre(fenetre.size(), QImage::Format_ARGB32_Premultiplied);
  // A new image holds undefined pixels.
  ombre.fill(Qt::transparent);
  QPainter peintre(&ombre);
  peintre.setRenderHint(QPainter::Antialiasing);
  peintre.fillPath(forme, Qt::black);
  peintre.end();
  fenetre.setMask(QBitmap::fromImage(ombre.createAlphaMask(Qt::ThresholdAlphaDither)));
}

void PeindreForme(QPainter& peintre, const QPainterPath& forme, const QColor& fond, const QColor& contour) {
  peintre.save();
  // The mask keeps whole pixels that the smooth edge covers in part; this gives them the outline's
  // colour underneath.
  peintre.fillRect(forme.boundingRect(), contour);
  peintre.setRenderHint(QPainter::Antialiasing);
  peintre.setPen(QPen(contour, 2));  // half of it falls outside
  peintre.setBrush(fond);
  peintre.drawPath(forme);
  peintre.restore();
}
