/*
 * Checks comparison, code pages, UTF-16 and number parsing on texts chosen for their edge cases.
 * Two tests compare every pair of a list against a second way of finding the order, so a shortcut
 * that disagrees with the full comparison shows up.
 */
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
  std::vector<std::string> textes = {""};
  // Appends nine endings to each text in turn. After 89 rounds there are 1 + 9 × 89 = 802 texts:
  // every combination of up to two endings and many of three.
  for (std::size_t i = 0; textes.size() < 800; ++i) {
    for (const char* suite : {"a", "A", "b", "é", "e\u0301", "1", "-", " ", "œ"}) textes.push_back(textes[i] + suite);
  }
  std::vector<std::uint64_t> prefixes;
  for (const std::string& texte : textes) prefixes.push_back(PrefixeDeTri(texte));
  for (std::size_t a = 0; a < textes.size(); ++a) {
    for (std::size_t b = 0; b < textes.size(); ++b) {
      const int ordre = ComparerTextes(textes[a], textes[b]);
      const int attendu = (prefixes[a] > prefixes[b]) - (prefixes[a] < prefixes[b]);
      // Equal prefixes decide nothing, but different ones must give the same answer as the full
      // comparison.
      EXPECT_TRUE(attendu == 0 || ordre == attendu) << textes[a] << "|" << textes[b];
    }
  }
}

TEST(Textes, OrdinalOrderIsThatOfUtf16) {
  const std::vector<std::string> textes = {"",  "a",      "b",      "ab",         "é",
                                           "€", "\uE000", "\uFFFD", "\U0001F600", "\U0001F601"};
  for (const auto& a : textes) {
    for (const auto& b : textes) {
      // Code units differ from code points here: U+1F600 starts with the unit D83D and so comes
      // before U+E000.
      const int attendu = (EnUtf16(a) > EnUtf16(b)) - (EnUtf16(a) < EnUtf16(b));
      EXPECT_EQ(ComparerOrdinal(a, b), attendu) << a << " " << b;
    }
  }
}

TEST(Textes, CodePagesRoundTrip) {
  EXPECT_EQ(EnCp1252("Œuvre €"), "\x8Cuvre \x80");
  EXPECT_EQ(DepuisCp1252("\x8Cuvre \x80"), "Œuvre €");
  // One '?' per character, even for the one that takes two UTF-16 units. U+0080 is not the euro
  // sign, although the euro is byte 80.
  EXPECT_EQ(EnCp1252("漢\U0001F600\u0080"), "???");
  EXPECT_EQ(DepuisUtf16(EnUtf16("aé€\U0001F600")), "aé€\U0001F600");
  EXPECT_EQ(DepuisUtf16(std::u16string(1, 0xD800)), "\uFFFD");
  EXPECT_EQ(LongueurUtf16("aé€\U0001F600"), 5u);
  EXPECT_EQ(Majuscules("Éléonore"), "ÉLÉONORE");
}

TEST(Textes, EveryByteOfTheCodePageComesBack) {
  // Includes the five bytes to which the code page gives no character, such as 81.
  std::string octets;
  for (int octet = 0; octet < 256; ++octet) octets += static_cast<char>(octet);
  EXPECT_EQ(EnCp1252(DepuisCp1252(octets)), octets);
}

TEST(Textes, ANumberIsTheWholeTextOrNothing) {
  // The last one has eleven digits, too many for an int.
  for (const char* texte : {"", " ", "-", " 12", "12 ", "12x", "+12", "1.5", "0x12", "99999999999"}) {
    EXPECT_EQ(EnNombre<int>(texte), std::nullopt) << texte;
  }
  EXPECT_EQ(EnNombre<int>("-012"), -12);
  EXPECT_EQ(EnNombre<unsigned>("-12"), std::nullopt);
  EXPECT_EQ(EnNombre<std::uint8_t>("255"), 255);
  EXPECT_EQ(EnNombre<std::uint8_t>("256"), std::nullopt);
  EXPECT_EQ(EnNombre<int>("7fFf", 16), 0x7FFF);
  EXPECT_EQ(EnNombre<double>("-1.5"), -1.5);
  EXPECT_EQ(EnNombre<double>("1e999"), std::nullopt);
}

}  // namespace
