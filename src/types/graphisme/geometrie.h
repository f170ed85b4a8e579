#pragma once

#include <map>
#include <optional>

// A point of the plane, or a vector. What has no answer, a null vector or a degenerate line above all, answers nothing.
struct TPoint2D {
  double X = 0;
  double Y = 0;

  TPoint2D Plus(TPoint2D point) const { return {X + point.X, Y + point.Y}; }
  TPoint2D Moins(TPoint2D point) const { return {X - point.X, Y - point.Y}; }
  TPoint2D Multiplie(double facteur) const { return {X * facteur, Y * facteur}; }
  TPoint2D Divise(double facteur) const { return facteur == 0 ? *this : TPoint2D{X / facteur, Y / facteur}; }
  void PlusEgale(TPoint2D point) { *this = Plus(point); }
  void MoinsEgale(TPoint2D point) { *this = Moins(point); }
  void MultiplieEgale(double facteur) { *this = Multiplie(facteur); }
  void DiviseEgale(double facteur) { *this = Divise(facteur); }

  double ProduitScalaire(TPoint2D point) const { return X * point.X + Y * point.Y; }
  static double Determinant(TPoint2D a, TPoint2D b) { return a.X * b.Y - a.Y * b.X; }
  double Norme() const;
  bool EstEgalA(TPoint2D point) const;  // within 1e-9
  bool EstVecteurNul() const { return X == 0 && Y == 0; }
  void SetNull() { *this = {}; }

  bool Normalise();                                               // false, and unchanged, without a length
  std::optional<TPoint2D> GetVecteurNormal(bool norme) const;     // a quarter turn clockwise
  std::optional<TPoint2D> GetVecteurRotated(double angle) const;  // radians, counter-clockwise
};

// A x + B y + C = 0
struct EquationDroite {
  double A;
  double B;
  double C;
};

// The straight line through a point in the direction of a vector.
struct TDroite2D {
  TPoint2D Vecteur;
  TPoint2D Point;

  static TDroite2D ConstructFrom2Point(TPoint2D point1, TPoint2D point2) { return {point2.Moins(point1), point1}; }
  static TDroite2D ConstructFromVecteurAndPoint(TPoint2D vecteur, TPoint2D point) { return {vecteur, point}; }

  std::optional<EquationDroite> GetEquationForme() const;
  std::optional<double> CalcXFromY(double y) const;
  std::optional<double> CalcYFromX(double x) const;
  std::optional<double> GetOrd0() const;  // Y where X is 0; of a vertical line, its X
  std::optional<TPoint2D> GetVecteurNormal(bool norme) const { return Vecteur.GetVecteurNormal(norme); }
  bool EstParallele(const TDroite2D& droite) const;  // and of the same sense
  std::optional<TPoint2D> GetPointIntersection(const TDroite2D& droite) const;
  bool IsPointBelongTo(TPoint2D point) const;

  struct Projection {
    double distance;
    TPoint2D pied;
  };
  std::optional<Projection> DistancePoint(TPoint2D point) const;
};

// The function that goes straight from each point to the next, and on beyond the first and the last.
class TDroitesParMorceaux {
 public:
  void AjoutePoint(double x, double y) { FPoints.emplace(x, y); }  // ignored when there is one at that X
  std::optional<double> CalculeYFromX(double x) const;             // nothing with fewer than two points
  void Clear() { FPoints.clear(); }
  int NombrePoints() const { return static_cast<int>(FPoints.size()); }

 private:
  std::map<double, double> FPoints;
};
