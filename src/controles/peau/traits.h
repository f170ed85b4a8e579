#pragma once

#include <QPainter>
#include <initializer_list>

// The few strokes of which every face of the skin is made. Each leaves the painter as it was.

inline constexpr double kRayonSkin = 3;
inline constexpr int kHauteurChamp = 26;

// A rounded box whose outline lies inside the rectangle. Either colour may be Qt::transparent.
void DessinerBoite(QPainter& peintre, const QRectF& rect, const QColor& fond, const QColor& contour,
                   double epaisseur = 1, double rayon = kRayonSkin);
void DessinerLigneBrisee(QPainter& peintre, std::initializer_list<QPointF> points, const QColor& couleur,
                         double epaisseur = 1.5);
void DessinerChevron(QPainter& peintre, QPointF centre, Qt::ArrowType sens, const QColor& couleur, double taille = 3.5);
void DessinerCoche(QPainter& peintre, const QRectF& rect, const QColor& couleur);
QColor Melange(const QColor& a, const QColor& b, double partDeB);
