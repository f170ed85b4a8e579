/*
 * Checks index arrays kept as sorted sets, and their comparison by length first, then by content.
 */
#include "moteur/tables/tableau_indices.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace {

using testing::ElementsAre;

TEST(TableauIndices, StaysSortedWithoutRepeats) {
  TypeTableauIndices t;
  for (const Cardinal valeur : {3, 1, 5}) EXPECT_TRUE(TableIndAjouter(valeur, t));
  EXPECT_FALSE(TableIndAjouter(3, t));
  EXPECT_THAT(t, ElementsAre(1, 3, 5));
  Cardinal position = 0;
  EXPECT_FALSE(TableIndChercher(4, t, position));
  // Positions count from 1: in 1, 3, 5 the value 4 would come third.
  EXPECT_EQ(position, 3u);
  EXPECT_TRUE(TableIndIntersection(t, {3, 4}));
  EXPECT_THAT(t, ElementsAre(3));
  EXPECT_FALSE(TableIndSupprimer(4, t));
  // Nothing is left in common, hence false.
  EXPECT_FALSE(TableIndIntersection(t, {}));
}

TEST(TableauIndices, FewerValuesComeFirst) {
  EXPECT_EQ(TableIndComparer({1, 2}, {5}), 1);
  EXPECT_EQ(TableIndComparer({1, 2}, {1, 3}), -1);
  EXPECT_EQ(TableIndComparer({7}, {7}), 0);
}

}  // namespace
