/*
 * Computes with vectors, lines and a function made of straight pieces. Most questions about a line
 * go through its equation, which exists as soon as the direction is not null; the distance to a
 * point is in turn an intersection with a perpendicular. Empty answers are passed up from one
 * method to the next, so callers have to test the result before using it.
 */
#include "types/graphisme/geometrie.h"

#include <cmath>

namespace {

constexpr double kPrecision = 1e-9;

}  // namespace

double TPoint2D::Norme() const { return std::hypot(X, Y); }

bool TPoint2D::EstEgalA(TPoint2D point) const {
  return std::abs(X - point.X) <= kPrecision && std::abs(Y - point.Y) <= kPrecision;
}

bool TPoint2D::Normalise() {
  const double norme = Norme();
  if (norme <= kPrecision) return false;
  DiviseEgale(norme);
  return true;
}

std::optional<TPoint2D> TPoint2D::GetVecteurNormal(bool norme) const {
  if (EstVecteurNul()) return {};
  TPoint2D normal{Y, -X};
  if (norme) normal.Normalise();
  return normal;
}

std::optional<TPoint2D> TPoint2D::GetVecteurRotated(double angle) const {
  if (EstVecteurNul()) return {};
  const double cosinus = std::cos(angle);
  const double sinus = std::sin(angle);
  return TPoint2D{X * cosinus - Y * sinus, X * sinus + Y * cosinus};
}

std::optional<EquationDroite> TDroite2D::GetEquationForme() const {
  if (Vecteur.EstVecteurNul()) return {};
  // C is chosen so that Point satisfies the equation: direction (1, 2) through (0, 1) gives 2x - y
  // + 1 = 0.
  return EquationDroite{Vecteur.Y, -Vecteur.X, TPoint2D::Determinant(Vecteur, Point)};
}

std::optional<double> TDroite2D::CalcXFromY(double y) const {
  const auto equation = GetEquationForme();
  // With A at 0 the line is horizontal, and no single X answers to a Y.
  if (!equation || equation->A == 0) return {};
  return -(equation->B * y + equation->C) / equation->A;
}

std::optional<double> TDroite2D::CalcYFromX(double x) const {
  const auto equation = GetEquationForme();
  if (!equation || equation->B == 0) return {};
  return -(equation->A * x + equation->C) / equation->B;
}

std::optional<double> TDroite2D::GetOrd0() const {
  if (Vecteur.EstVecteurNul()) return {};
  return Vecteur.X == 0 ? Point.X : Point.Y - Vecteur.Y / Vecteur.X * Point.X;
}

bool TDroite2D::EstParallele(const TDroite2D& droite) const {
  TPoint2D a = Vecteur;
  TPoint2D b = droite.Vecteur;
  // Works on copies, scaled to length 1 so that only direction counts: (1, 2) and (2, 4) are
  // parallel, (1, 2) and (-1, -2) are not.
  return a.Normalise() && b.Normalise() && a.EstEgalA(b);
}

std::optional<TPoint2D> TDroite2D::GetPointIntersection(const TDroite2D& droite) const {
  const auto a = GetEquationForme();
  const auto b = droite.GetEquationForme();
  if (!a || !b || EstParallele(droite)) return {};
  const double determinant = a->A * b->B - b->A * a->B;
  if (determinant == 0) return {};  // opposite senses
  return TPoint2D{(a->B * b->C - a->C * b->B) / determinant, (b->A * a->C - a->A * b->C) / determinant};
}

bool TDroite2D::IsPointBelongTo(TPoint2D point) const {
  const auto equation = GetEquationForme();
  return equation && std::abs(equation->A * point.X + equation->B * point.Y + equation->C) <= kPrecision;
}

std::optional<TDroite2D::Projection> TDroite2D::DistancePoint(TPoint2D point) const {
  const auto normal = GetVecteurNormal(true);
  if (!normal) return {};
  // The perpendicular through the point meets the line at the foot of the projection.
  const auto pied = GetPointIntersection({*normal, point});
  if (!pied) return {};
  return Projection{pied->Moins(point).Norme(), *pied};
}

std::optional<double> TDroitesParMorceaux::CalculeYFromX(double x) const {
  if (FPoints.size() < 2) return {};
  // Finds the first point beyond x, then steps back to the one before it. Outside the points the
  // nearest piece is prolonged; having two points makes these steps valid. With (0, 0), (50, 80)
  // and (100, 100), 75 gives 90 and 110 gives 104. Keys differ, so the piece is not vertical.
  auto fin = FPoints.upper_bound(x);
  if (fin == FPoints.begin()) ++fin;
  if (fin == FPoints.end()) --fin;
  const auto debut = std::prev(fin);
  return TDroite2D::ConstructFrom2Point({debut->first, debut->second}, {fin->first, fin->second}).CalcYFromX(x);
}
