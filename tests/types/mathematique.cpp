/*
 * Checks arithmetic that stops at the limits instead of wrapping, divisions, primes, conversions
 * of reals, checksums, the MD5 of whole or partial files, and MulDiv. The largest Integer and its
 * opposite act as plus and minus infinity, a convention that the sums, products and conversions
 * share. The MD5 test rewrites one file several times, so its steps must keep their order.
 */
#include "types/mathematique.h"

#include <gtest/gtest.h>

#include <fstream>

#include "tests/application/dossier.h"
#include "types/cryptage/hachage_md5.h"
#include "types/erreurs.h"

namespace {

using Maths = TMethodesMathematique;
constexpr Integer kInfiniAttendu = 2147483647;

TEST(Mathematique, SumsStopAtInfinity) {
  struct Cas {
    Integer valeur, increment, somme;
    bool moinsInfini;
  };
  // The answer tells whether minus infinity was reached. A finite sum stops one short of it:
  // -2147483640 - 7 is stored as -2147483646 and answers true, while - 6 gives the same number as
  // an ordinary sum and answers false. An infinite value is not moved by its increment, even by
  // the opposite infinity.
  for (const auto& [valeur, increment, somme, moinsInfini] :
       std::vector<Cas>{{2147483640, 10, kInfiniAttendu, false},
                        {2147483640, 7, kInfiniAttendu, false},
                        {-2147483640, -10, -2147483646, true},
                        {-2147483640, -7, -2147483646, true},
                        {-2147483640, -6, -2147483646, false},
                        {kInfiniAttendu, -kInfiniAttendu, kInfiniAttendu, false},
                        {-kInfiniAttendu, 5, -kInfiniAttendu, true},
                        {5, -kInfiniAttendu, -kInfiniAttendu, true},
                        {5, kInfiniAttendu, kInfiniAttendu, false},
                        {5, -7, -2, false}}) {
    Integer resultat = valeur;
    EXPECT_EQ(Maths::IncrementerSansDebordement(resultat, increment), moinsInfini) << valeur << " + " << increment;
    EXPECT_EQ(resultat, somme) << valeur << " + " << increment;
  }
  // The limits follow the type: 32760 + 10 stops at 32767. From there, DebordeSurAjout lets the
  // increment -32767 win, whereas the infinite value won in the table above.
  std::int16_t court = 32760;
  EXPECT_FALSE(Maths::IncrementerSansDebordement(court, 10));
  EXPECT_EQ(court, 32767);
  EXPECT_TRUE(Maths::DebordeSurAjout(court, -32767));
  EXPECT_EQ(court, -32767);
}

TEST(Mathematique, ProductsAndQuotients) {
  EXPECT_EQ(Maths::ProduitSansDebordement(2, 1073741823), kInfiniAttendu);  // although it fits
  EXPECT_EQ(Maths::ProduitSansDebordement(-3, 1000), -3000);
  EXPECT_EQ(Maths::ProduitSansDebordement(std::numeric_limits<Integer>::min(), 2), -kInfiniAttendu);
  // The product does not fit in 32 bits, though the result does; -1073741823.5 is cut towards
  // zero.
  EXPECT_EQ(Maths::PourcentageValeur(-2147483647, 50, 100), -1073741823);
  // The quotient is rounded down, which keeps the remainder positive: -7 = 2 * -4 + 1.
  EXPECT_EQ(Maths::DivExact(-7, 2), -4);
  EXPECT_EQ(Maths::DivModExact(-7, 2).Reste, 1);
  EXPECT_EQ(Maths::DivExact(-8, 2), -4);
  EXPECT_THROW(Maths::DivExact(1, 0), EDivByZero);
  // The exact quotient, 2147483648, is one more than an Integer can hold.
  EXPECT_THROW(Maths::DivExact(std::numeric_limits<Integer>::min(), -1), ERangeError);
  EXPECT_THROW(Maths::PourcentageValeur(1, 1, 0), EDivByZero);
}

TEST(Mathematique, Primes) {
  // 1 counts as prime here. The last number is close to the 32-bit limit, where squaring a trial
  // divisor could overflow.
  for (const Cardinal premier : {1u, 2u, 3u, 5u, 7u, 4294967291u})
    EXPECT_TRUE(Maths::EstNombrePremier(premier)) << premier;
  // Squares such as 25, 49 and 121 would pass for primes if the search stopped just before the
  // square root; 4294836225 is 65535 squared.
  for (const Cardinal autre : {0u, 4u, 9u, 15u, 25u, 49u, 121u, 4294836225u}) {
    EXPECT_FALSE(Maths::EstNombrePremier(autre)) << autre;
  }
}

TEST(Mathematique, RealsBecomeIntegers) {
  // A real within a tiny distance of the next integer is taken as that integer; otherwise the
  // value is rounded down, so -2.5 gives -3.
  EXPECT_EQ(Maths::PartieEntiere(2.9999999999999), 3);
  EXPECT_EQ(Maths::PartieEntiere(2.7), 2);
  EXPECT_EQ(Maths::PartieEntiere(-2.5), -3);
  EXPECT_EQ(Maths::PartieEntiere(3e9), kInfiniAttendu);
  EXPECT_EQ(Maths::PartieEntiere(-3e9), -kInfiniAttendu);
  EXPECT_THROW(Maths::PartieEntiere(std::numeric_limits<double>::quiet_NaN()), ERangeError);
  EXPECT_EQ(Maths::ReelEnEntier(2.5, TypeArrondi::ArrondiAuPlusProche), 3);
  // Halves go up, not away from zero: 2.5 gives 3 but -2.5 gives -2.
  EXPECT_EQ(Maths::ReelEnEntier(-2.5, TypeArrondi::ArrondiAuPlusProche), -2);
  EXPECT_EQ(Maths::ReelEnEntier(2.1, TypeArrondi::ArrondiParExces), 3);
  EXPECT_EQ(Maths::ReelEnEntier(2.9, TypeArrondi::ArrondiParDefaut), 2);
  EXPECT_EQ(Maths::EntierEnReel(-kInfiniAttendu), -std::numeric_limits<double>::infinity());
  EXPECT_EQ(Maths::EntierEnReel(-5), -5);
  EXPECT_EQ(ExtendedEnDouble(1.5L), 1.5);
  EXPECT_THROW(ExtendedEnSingle(1e39L), std::overflow_error);
}

TEST(Mathematique, Checksums) {
  EXPECT_EQ(Maths::Crc16("123456789"), 0xBB3D);
  // The usual CRC-32 of these digits is CBF43926, so these sums cannot be compared with those of
  // common tools.
  EXPECT_EQ(Maths::Crc32("123456789"), 0x2DFD2D88u);
  EXPECT_EQ(Maths::Crc32("abc"), 0xCA6598D0u);
  // Wide text is summed over its bytes, low byte first. The length 6 is given because the text
  // contains zero bytes.
  EXPECT_EQ(Maths::Crc32(u"abc"), Maths::Crc32(std::string_view("a\0b\0c\0", 6)));
  // Counts the bits set: eight in FF and one in 01.
  EXPECT_EQ(Maths::CompterElements("\xFF\x01"), 9);
}

TEST(HachageMd5, PartsOfAFile) {
  const DossierDeTest dossier;
  const std::string nom = dossier / "contenu";
  // The stream is a temporary that closes at the end of the statement, so the content is on disk
  // before it is hashed.
  const auto ecrire = [&](const std::string& contenu) { std::ofstream(nom, std::ios::binary) << contenu; };
  ecrire("");
  EXPECT_EQ(MD5Fichier(nom), "D41D8CD98F00B204E9800998ECF8427E");
  ecrire("xxabcyy");
  const std::string abc = "900150983CD24FB0D6963F7D28E17F72";
  // Skips two bytes and hashes three: "abc". A length of 0, used below, means up to the end of the
  // file.
  EXPECT_EQ(MD5FichierPartiel(nom, 2, 3), abc);
  ecrire("xxabc");
  EXPECT_EQ(MD5FichierPartiel(nom, 2, 0), abc);  // never past the end
  EXPECT_EQ(MD5FichierPartiel(nom, 2, 9), abc);
  // A start equal to the size, 5 of 5, gives the digest of the whole file.
  EXPECT_EQ(MD5FichierPartiel(nom, 5, 0), MD5Fichier(nom));

  ecrire(std::string(250'000, 'a'));
  std::vector<std::uint64_t> positions;
  // Records each position and asks to go on while fewer than three are stored. The list is not
  // cleared between the two runs: the first stores two and finishes, the second stops at its first
  // call and returns an empty text.
  const auto continuer = [&](std::uint64_t position) { return positions.push_back(position), positions.size() < 3; };
  EXPECT_EQ(MD5FichierPartiel(nom, 0, 0, continuer), MD5Fichier(nom));
  EXPECT_EQ(positions, (std::vector<std::uint64_t>{102'400, 204'800}));
  EXPECT_EQ(MD5FichierPartiel(nom, 0, 0, continuer), "");
  std::filesystem::remove(nom);
  EXPECT_ANY_THROW(MD5Fichier(nom));
}

TEST(Mathematique, MulDivRoundsALongProduct) {
  // The product is held in more than 32 bits and halves go away from zero: 2.5 gives 3 and -2.5
  // gives -3. Division by zero and a result too large both give -1, which a caller cannot tell
  // from a true -1.
  const Integer cas[][4] = {{5, 1, 2, 3},  {-5, 1, 2, -3},        {7, 1, -3, -2}, {2000000000, 4, 8, 1000000000},
                            {1, 1, 0, -1}, {2000000000, 4, 1, -1}};
  for (const auto& [a, b, c, attendu] : cas) EXPECT_EQ(MulDiv(a, b, c), attendu) << a << ' ' << b << ' ' << c;
}

}  // namespace
