/*
 * Draws the basic shapes with antialiasing and mixes colours. Chevron and tick only work out three
 * points and pass them to DessinerLigneBrisee, which like DessinerBoite restores the painter's
 * state.
 */
#include "controles/peau/traits.h"

void DessinerBoite(QPainter& peintre, const QRectF& rect, const QColor& fond, const QColor& contour, double epaisseur,
                   double rayon) {
  // A pen is centred on its path, so half the thickness would spill over the edge: an outline of 2
  // moves the path in by 1. A transparent outline takes no room, and the fill reaches the edge.
  const double retrait = contour.alpha() == 0 ? 0 : epaisseur / 2;
  peintre.save();
  peintre.setRenderHint(QPainter::Antialiasing);
  peintre.setPen(QPen(contour, epaisseur));
  peintre.setBrush(fond);
  peintre.drawRoundedRect(rect.adjusted(retrait, retrait, -retrait, -retrait), rayon, rayon);
  peintre.restore();
}

void DessinerLigneBrisee(QPainter& peintre, std::initializer_list<QPointF> points, const QColor& couleur,
                         double epaisseur) {
  peintre.save();
  peintre.setRenderHint(QPainter::Antialiasing);
  peintre.setPen(QPen(couleur, epaisseur, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
  peintre.drawPolyline(points.begin(), static_cast<int>(points.size()));
  peintre.restore();
}

void DessinerChevron(QPainter& peintre, QPointF centre, Qt::ArrowType sens, const QColor& couleur, double taille) {
  const bool vertical = sens == Qt::UpArrow || sens == Qt::DownArrow;
  // For a downward chevron of 3.5 this is 1.75, which gives (-3.5, -1.75), (0, 1.75) and (3.5,
  // -1.75) around the centre.
  const double avance = (sens == Qt::DownArrow || sens == Qt::RightArrow ? taille : -taille) / 2;
  const QPointF pointe = vertical ? QPointF(0, avance) : QPointF(avance, 0);
  const QPointF aile = vertical ? QPointF(taille, 0) : QPointF(0, taille);
  DessinerLigneBrisee(peintre, {centre - pointe - aile, centre + pointe, centre - pointe + aile}, couleur);
}

void DessinerCoche(QPainter& peintre, const QRectF& rect, const QColor& couleur) {
  const auto point = [&](double x, double y) { return rect.topLeft() + QPointF(x * rect.width(), y * rect.height()); };
  DessinerLigneBrisee(peintre, {point(0.15, 0.53), point(0.4, 0.77), point(0.85, 0.25)}, couleur, 1.6);
}

// 0 gives `a` and 1 gives `b`; 200 and 100 at 0.45 give 155. The result is opaque, whatever the
// opacity of the two.
QColor Melange(const QColor& a, const QColor& b, double partDeB) {
  const auto entre = [&](int x, int y) { return qRound(x + (y - x) * partDeB); };
  return {entre(a.red(), b.red()), entre(a.green(), b.green()), entre(a.blue(), b.blue())};
}
