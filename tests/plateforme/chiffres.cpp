/*
 * Checks digests, a checksum, AES, hexadecimal text and random text against known answers or plain
 * properties.
 */
#include "plateforme/chiffres.h"

#include <gtest/gtest.h>

#include "plateforme/aleatoire.h"

namespace {

TEST(Chiffres, KnownValues) {
  EXPECT_EQ(Md5().EnHexa(), "D41D8CD98F00B204E9800998ECF8427E");
  // Feeding the text in two pieces must give the digest of "abc".
  EXPECT_EQ(Md5().Ajouter("ab").Ajouter("c").EnHexa(), "900150983CD24FB0D6963F7D28E17F72");
  EXPECT_EQ(Crc32("123456789"), 0xCBF43926u);
  // FIPS 197, appendix C.1
  Octets cle, clair;
  ASSERT_TRUE(DepuisHexa("000102030405060708090a0b0c0d0e0f", cle));
  ASSERT_TRUE(DepuisHexa("00112233445566778899AABBCCDDEEFF", clair));
  const Octets chiffre = Aes128(cle).Chiffrer(clair);
  EXPECT_EQ(EnHexa(chiffre), "69C4E0D86A7B0430D8CDB78070B4C55A");
  EXPECT_EQ(Aes128(cle).Dechiffrer(chiffre), clair);
  // Three bytes are not a whole number of 16-byte blocks.
  EXPECT_THROW(Aes128(cle).Dechiffrer("123"), std::invalid_argument);
  EXPECT_FALSE(DepuisHexa("0g", cle));
  // An odd number of digits is refused, as is a letter beyond f.
  EXPECT_FALSE(DepuisHexa("012", cle));
}

TEST(Chiffres, ConstantTimeComparisonStillCompares) {
  EXPECT_TRUE(EgauxEnTempsConstant("abc", "abc"));
  EXPECT_FALSE(EgauxEnTempsConstant("abc", "abd"));
  // Catches a comparison that stops at the shorter text or starts it over again.
  EXPECT_FALSE(EgauxEnTempsConstant("abcabc", "abc"));
  EXPECT_FALSE(EgauxEnTempsConstant("abc", ""));
  EXPECT_FALSE(EgauxEnTempsConstant("", "a"));
}

TEST(Aleatoire, EveryLetterComesUp) {
  // With equal chances, a letter is missing from 300 draws less than once in 10^52 runs.
  const std::string texte = TexteAleatoire("abc", 300);
  for (const char c : {'a', 'b', 'c'}) EXPECT_NE(texte.find(c), std::string::npos);
  EXPECT_EQ(texte.find_first_not_of("abc"), std::string::npos);
}

}  // namespace
