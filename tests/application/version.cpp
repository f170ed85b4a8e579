/*
 * Checks the fixed-size binary form of a version, its comparisons limited to a number of levels,
 * and its display text.
 */
#include "application/version.h"

#include <gtest/gtest.h>

namespace {

TEST(Version, TravelsAs272Bytes) {
  const TypeVersion version{"Été", 8, 0, 6, 0x01020304};
  TBinaryFormatter formatter;
  formatter.Write(version);
  const Octets& octets = formatter.Contenu();
  ASSERT_EQ(octets.size(), 272u);
  // The name is a length byte followed by Latin-1 characters, one byte each. The explicit size
  // keeps the zero at the end of the expected text.
  EXPECT_EQ(octets.substr(0, 5), std::string("\3\xC9t\xE9\0", 5));
  // Byte 255 ends the name; four little-endian numbers of 4 bytes follow, so 256 + 16 = 272.
  EXPECT_EQ(octets.substr(255), std::string("\0\x8\0\0\0\0\0\0\0\6\0\0\0\4\3\2\1", 17));
  Lecteur lecteur(octets);
  EXPECT_EQ(lecteur.Read<TypeVersion>(), version);
}

TEST(Version, ComparisonsStopAtTheirLevel) {
  const TypeVersion a{"A", 8, 0, 6, 6}, b{"B", 8, 0, 6, 7};
  // a and b differ only in the fourth number, so they are equal at level 3 and ordered at level 4.
  EXPECT_TRUE(VersionsEgales(a, b, 3));
  EXPECT_FALSE(VersionInferieure(a, b, 3));
  EXPECT_TRUE(VersionInferieure(a, b, 4));
  EXPECT_FALSE(VersionInferieureOuEgale(b, a, 4));
  EXPECT_TRUE(VersionInferieureOuEgale(b, a, 5));  // level 5 stops after the third number
  // At level 0 nothing is compared and the answer is false, even for a version against itself.
  EXPECT_FALSE(VersionsEgales(a, a, 0) || VersionInferieureOuEgale(a, a, 0));
  // Only the numbers given count: 8.0 is below 8.1 but not below 8.0.
  EXPECT_TRUE(VersionInferieureATableau(a, {8, 1}) && !VersionInferieureATableau(a, {8, 0}));
  EXPECT_TRUE(VersionEgaleATableau(a, {8, 0, 6}) && !VersionEgaleATableau(a, {}));
  EXPECT_FALSE(VersionInferieure({"", 0xFFFFFFFF}, {"", 1}, 1));  // unsigned
}

TEST(Version, TextHoldsTheNumbersAskedFor) {
  const TypeVersion version{"CORMALEX", 8, 0, 6, 7};
  EXPECT_EQ(VersionEnChaine(version, true, 4, "version"), "CORMALEX version 8.0.6.7");
  EXPECT_EQ(VersionEnChaine(version, false, 2), "8.0");
  // Without a name, the word that would follow it is left out too.
  EXPECT_EQ(VersionEnChaine({"", 8}, true, 1, "version"), "8");
}

}  // namespace
