#include "plateforme/textes.h"

#include <gtest/gtest.h>

#include <random>
#include <vector>

namespace {

TEST(Textes, FrenchOrderIgnoresCaseAndKeepsAccents) {
  EXPECT_EQ(ComparerTextes("ÉCOLE", "école"), 0);
  EXPECT_EQ(ComparerTextes("ecole", "École"), -1);
  EXPECT_EQ(ComparerTextes("étude", "fin"), -1);
  EXPECT_NE(ComparerTextes("Jean-Paul", "Jean Paul"), 0);
  EXPECT_NE(ComparerChaines("ÉCOLE", "école"), 0);
}

TEST(Textes, SortPrefixAgreesWithTheOrder) {
  const std::vector<std::string> textes = {"",    "a",  "A", "à",    "Abricot", "abricots",
                                           "Zoé", "12", "2", "ab c", "é",       "E"};
  for (const auto& a : textes) {
    for (const auto& b : textes) {
      if (PrefixeDeTri(a) < PrefixeDeTri(b)) {
        EXPECT_EQ(ComparerTextes(a, b), -1) << a << " " << b;
      }
      if (ComparerTextes(a, b) == 0) {
        EXPECT_EQ(PrefixeDeTri(a), PrefixeDeTri(b)) << a << " " << b;
      }
    }
  }
}

TEST(Textes, OrdinalOrderIsThatOfUtf16) {
  const std::vector<std::string> textes = {"",  "a",      "b",      "ab",         "é",
                                           "€", "\uE000", "\uFFFD", "\U0001F600", "\U0001F601"};
  for (const auto& a : textes) {
    for (const auto& b : textes) {
      const int attendu = (EnUtf16(a) > EnUtf16(b)) - (EnUtf16(a) < EnUtf16(b));
      EXPECT_EQ(ComparerOrdinal(a, b), attendu) << a << " " << b;
    }
  }
}

TEST(Textes, CodePagesRoundTrip) {
  EXPECT_EQ(EnCp1252("Œuvre €"), "\x8Cuvre \x80");
  EXPECT_EQ(DepuisCp1252("\x8Cuvre \x80"), "Œuvre €");
  EXPECT_EQ(EnCp1252("漢\U0001F600\u0081"), "???");
  EXPECT_EQ(DepuisUtf16(EnUtf16("aé€\U0001F600")), "aé€\U0001F600");
  EXPECT_EQ(DepuisUtf16(std::u16string(1, 0xD800)), "\uFFFD");
  EXPECT_EQ(LongueurUtf16("aé€\U0001F600"), 5u);
  EXPECT_EQ(Majuscules("Éléonore"), "ÉLÉONORE");
}

}  // namespace
