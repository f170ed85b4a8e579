/*
 * Checks plane geometry: vectors, infinite lines given by a direction and a point, and curves made
 * of straight pieces. Questions that may have no answer return an empty value, so the tests look
 * for it with vertical lines, null directions or too few points.
 */
#include "types/graphisme/geometrie.h"

#include <gtest/gtest.h>

#include <numbers>

namespace {

// The first pair is the direction and the second a point of the line. A direction need not have
// length 1, and kNulle has none at all.
constexpr TDroite2D kAxeX{{1, 0}, {0, 0}};
constexpr TDroite2D kAxeY{{0, 2}, {0, 0}};
constexpr TDroite2D kNulle{{0, 0}, {3, 3}};

TEST(Geometrie, Vectors) {
  TPoint2D vecteur{3, 4};
  EXPECT_EQ(vecteur.Norme(), 5);
  // The normal has length 1 and, with true, turns clockwise: (3, 4) gives (4, -3) / 5. The
  // rotation below turns counterclockwise and keeps the length.
  EXPECT_TRUE(vecteur.GetVecteurNormal(true)->EstEgalA({0.8, -0.6}));
  EXPECT_TRUE(vecteur.GetVecteurRotated(std::numbers::pi / 2)->EstEgalA({-4, 3}));
  // Dividing by zero leaves the vector unchanged.
  EXPECT_TRUE(vecteur.Divise(0).EstEgalA(vecteur));
  // Works in place, so the checks that need (3, 4) come before it.
  EXPECT_TRUE(vecteur.Normalise());
  EXPECT_TRUE(vecteur.EstEgalA({0.6, 0.8}));
  TPoint2D nul;
  EXPECT_FALSE(nul.Normalise());
  EXPECT_FALSE(nul.GetVecteurNormal(false));
  EXPECT_FALSE(nul.GetVecteurRotated(1));
}

TEST(Geometrie, Lines) {
  const TDroite2D oblique = TDroite2D::ConstructFrom2Point({0, 1}, {2, 5});  // y = 2x + 1
  EXPECT_EQ(oblique.CalcYFromX(3), 7);
  EXPECT_EQ(oblique.CalcXFromY(7), 3);
  EXPECT_EQ(oblique.GetOrd0(), 1);
  EXPECT_TRUE(oblique.IsPointBelongTo({-1, -1}));
  EXPECT_FALSE(oblique.IsPointBelongTo({-1, 0}));
  EXPECT_FALSE(kAxeX.CalcXFromY(1));
  EXPECT_FALSE(kAxeY.CalcYFromX(1));
  EXPECT_TRUE(oblique.GetPointIntersection(kAxeY)->EstEgalA({0, 1}));

  // The same line run the other way: EstParallele does not accept it, yet no intersection is found
  // either.
  const TDroite2D contraire = TDroite2D::ConstructFrom2Point({2, 5}, {0, 1});
  EXPECT_TRUE(oblique.EstParallele(oblique));
  EXPECT_FALSE(oblique.EstParallele(contraire));
  EXPECT_FALSE(oblique.GetPointIntersection(contraire));

  const auto projection = kAxeX.DistancePoint({0, 5});
  ASSERT_TRUE(projection);
  EXPECT_EQ(projection->distance, 5);
  EXPECT_TRUE(projection->pied.EstEgalA({0, 0}));
}

TEST(Geometrie, ALineWithoutDirectionAnswersNothing) {
  EXPECT_FALSE(kNulle.GetEquationForme());
  EXPECT_FALSE(kNulle.CalcYFromX(3));
  EXPECT_FALSE(kNulle.GetOrd0());
  EXPECT_FALSE(kNulle.EstParallele(kNulle));
  EXPECT_FALSE(kNulle.IsPointBelongTo({3, 3}));
  EXPECT_FALSE(kNulle.DistancePoint({0, 0}));
  EXPECT_FALSE(kAxeX.GetPointIntersection(kNulle));
}

TEST(Geometrie, CurvesGoOnBeyondTheirEnds) {
  TDroitesParMorceaux courbe;
  courbe.AjoutePoint(100, 50);
  EXPECT_FALSE(courbe.CalculeYFromX(100));
  courbe.AjoutePoint(0, 0);
  // A second point at x = 0 is ignored: the values below still follow the line from (0, 0) to
  // (100, 50).
  courbe.AjoutePoint(0, 99);
  EXPECT_EQ(courbe.CalculeYFromX(50), 25);
  EXPECT_EQ(courbe.CalculeYFromX(120), 60);
  courbe.AjoutePoint(200, 250);
  EXPECT_EQ(courbe.CalculeYFromX(-10), -5);
  EXPECT_EQ(courbe.CalculeYFromX(100), 50);
  // Beyond the last point the last piece goes on: its slope is (250 - 50) / (200 - 100) = 2, so
  // 250 + 2 = 252. Before the first point, the first slope of 0.5 gives -5 at -10. Points may be
  // added in any order of x.
  EXPECT_EQ(courbe.CalculeYFromX(201), 252);
}

}  // namespace
