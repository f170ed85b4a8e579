/*
 * Checks how a table numbers its records: a new one takes the lowest free number, not the one
 * after the last.
 */
#include "moteur/tables/xi.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "tests/moteur/tables.h"

namespace {

using testing::ElementsAre;

TEST(Xi, SmallestFreeNumberIsTaken) {
  TXiSite sites;
  for (const char* nom : {"A", "B", "C", "D", "E"}) sites.Creer([&](auto& r) { r.Nom = nom; });
  sites.DetruireCS(2);
  EXPECT_EQ(sites.Creer([&](auto& r) { r.Nom = "F"; }), 2u);
  sites.DetruireCS(4);
  sites.DetruireCS(5);
  EXPECT_THAT(sites.NumerosArticles(), ElementsAre(1, 2, 3));
  // Both 4 and 5 are free, and the lower is taken.
  EXPECT_EQ(sites.Creer([&](auto& r) { r.Nom = "G"; }), 4u);
  EXPECT_FALSE(sites.Existe(0));
  // Zero is the null reference.
  EXPECT_TRUE(sites.ExisteOuNul(0));
  EXPECT_THROW(sites.Get(9), EExceptionArticleInexistant);
}

}  // namespace
