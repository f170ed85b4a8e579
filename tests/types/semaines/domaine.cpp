/*
 * Checks a set of weeks 1 to 52 kept as bits of a 64-bit integer: its text form, its handling of
 * bits that are no week, and its iteration. Week n is bit n, so bit 0 and the bits above 52 may be
 * stored but do not count.
 */
#include "types/semaines/domaine.h"

#include <gtest/gtest.h>

#include <vector>

namespace {

TEST(Domaine, TextFormReadsBack) {
  struct Cas {
    const char* texte;
    bool juste;
    const char* relu;
  };
  for (const auto& [texte, juste, relu] : std::vector<Cas>{{"[]", true, "[]"},
                                                           {"[1..5,7]", true, "[1..5,7]"},
                                                           {"[3,4]", true, "[3..4]"},
                                                           {"[52]", true, "[52]"},
                                                           {"[5..3]", true, "[]"},
                                                           {"[1,x]", false, "[1]"},
                                                           {"[53]", false, "[]"},
                                                           {"1..5", false, "[]"},
                                                           {"[", false, "[]"}}) {
    // Starting from the full year shows that reading replaces the old content. A failure keeps
    // what was read before it, [1] for "[1,x]", while reversed bounds are correct and empty.
    TypeDomaine domaine = TypeDomaine::Complet();
    EXPECT_EQ(domaine.DepuisChaine(texte), juste) << texte;
    EXPECT_EQ(domaine.EnChaine(), relu) << texte;
  }
}

TEST(Domaine, BitsOutsideTheYearNeverCount) {
  const TypeDomaine hors = TypeDomaine::DepuisInt64(-1);
  EXPECT_EQ(hors, TypeDomaine::Complet());
  // The raw bits come back unchanged, but a union keeps only bits 1 to 52, as the next value
  // shows.
  EXPECT_EQ(hors.EnInt64(), -1);
  EXPECT_EQ((hors | TypeDomaine()).EnInt64(), 0x001FFFFFFFFFFFFE);
  EXPECT_EQ(hors.NombreSemaines(), 52u);
  EXPECT_EQ(TypeDomaine::Semaine(0), TypeDomaine());
  // An interval that runs past the year is cut at week 52.
  EXPECT_EQ(TypeDomaine::Intervalle(50, 90).DerniereSemaine(), 52u);
  // The highest week decides: bit 52 alone is greater than bits 1 to 51 together.
  EXPECT_GT(TypeDomaine::Semaine(52), TypeDomaine::Intervalle(1, 51));
}

TEST(Domaine, WalksItsWeeksInOrder) {
  std::vector<Cardinal> semaines;
  for (const Cardinal semaine : TypeDomaine::Intervalle(3, 5) | TypeDomaine::Semaine(52)) semaines.push_back(semaine);
  EXPECT_EQ(semaines, (std::vector<Cardinal>{3, 4, 5, 52}));
}

}  // namespace
