/*
 * Holds the encryption of logins and passwords to a fixed stored form, and checks the random codes
 * built from a restricted alphabet. Known blocks are decrypted, and one is rebuilt from its clear
 * bytes, so both directions are tied to the same data. Blocks start with a 4-byte salt in clear,
 * which makes two encryptions of one text differ; comparisons therefore work on the decrypted
 * text. Older blocks with one byte per character are converted before use.
 */
#include "types/cryptage/cryptage.h"

#include <gmock/gmock.h>

#include <set>

#include "plateforme/chiffres.h"
#include "types/cryptage/login_crypte.h"
#include "types/erreurs.h"

using namespace std::string_literals;

namespace {

// Bytes that other programs have written and must go on reading.
constexpr std::string_view kDupont =
    "0102030438398F87A1391BA6E0E03E28208CAEB6FC227684D3124E361A19C13B5E0736B1E3EBD059BB1B49BD0643080202DD6A7882973FE568"
    "27F525910ED3AEF0F8BD8A";
constexpr std::string_view kMotDePasse = "01020304B5398E87383965A6AEE06A28208CAEB6FC227684D3124E36";  // "ÉTÉ1"

// The expected size is taken from the text itself, so only bad digits or an odd length can make
// this fail.
Octets Bloc(std::string_view hexa) { return HexaEnOctetsVerifie(hexa, hexa.size() / 2); }

TEST(Cryptage, StoredBytes) {
  EXPECT_EQ(DecrypterLogin(HexadecimalEnLoginCrypte(kDupont)), "DUPONT");
  EXPECT_EQ(DecrypterMotDePasse(HexadecimalEnMotDePasseCrypte(kMotDePasse)), "ÉTÉ1");

  // The clear form is the salt 1, 2, 3, 4 followed by UTF-16 text, low byte first, so "É" is C9
  // 00. Zeros fill it up to 28 bytes: the salt and 12 characters. The argument 4 makes encryption
  // start after the salt, which stays readable in the result.
  Octets tampon = "\1\2\3\4\xC9\0T\0\xC9\0"s + "1"s;
  tampon.resize(28);
  CrypterTampon(tampon, 4, TypeTailleImpaire::Refusee);
  EXPECT_EQ(EnHexa(tampon), kMotDePasse);
  EXPECT_EQ(DecrypterChaineAnsi(Bloc("01020304956DDA87F13954A600")), "éT");

  TBinaryFormatter formatter;
  formatter.Write(HexadecimalEnLoginCrypte(kDupont));
  // The block is written without a length or any other prefix, so its size is part of the format.
  EXPECT_EQ(EnHexa(formatter.Contenu()), kDupont);
  EXPECT_EQ(LoginCrypteEnHexadecimal(Lecteur(formatter.Contenu()).Read<TypeLoginCrypte>()), kDupont);

  TSuitePseudoAleatoire suite("\1\2\3\4");  // past the limit of its counter
  // 69,999 values are skipped to compare the 70,000th.
  for (int i = 0; i < 69999; ++i) suite.ValeurSuivante();
  EXPECT_EQ(suite.ValeurSuivante(), 0x4440);
}

// Logins are trimmed and put in capitals before encryption, so both calls hold DUPOND. Ordering
// also follows the clear text, where DUPOND comes before DUPONT. CrypterMotDePasseTelQuel keeps
// the leading space, and a password is cut after 12 characters. A default block equals an
// encrypted empty login.
TEST(Cryptage, BlocksOfTheSameTextDifferButAreEqual) {
  const TypeLoginCrypte a = CrypterLogin(" dupond \t");
  const TypeLoginCrypte b = CrypterLogin("DUPOND");
  EXPECT_NE(a.EnOctets(), b.EnOctets());
  EXPECT_EQ(a, b);
  EXPECT_LT(a, HexadecimalEnLoginCrypte(kDupont));
  EXPECT_EQ(CrypterMotDePasseTelQuel("été"), CrypterMotDePasse("été"));
  EXPECT_EQ(DecrypterMotDePasse(CrypterMotDePasseTelQuel(" été")), " été");
  EXPECT_EQ(DecrypterMotDePasse(CrypterMotDePasse("0123456789ABCDEF")), "0123456789AB");
  EXPECT_EQ(TypeLoginCrypte(), CrypterLogin(""));
}

TEST(Cryptage, OddSizesAndBadDigitsAreRefused) {
  // An odd size is refused unless the caller accepts it explicitly. In the next call, 13 bytes
  // hold the 4 of the salt and exactly nine characters. Two bytes cannot even hold a salt and
  // decrypt to nothing.
  EXPECT_THROW(CrypterChaine("abc", 13), ERangeError);
  EXPECT_EQ(DecrypterChaineAnsi(CrypterAvecSel("abcdefghi", 13, TypeTailleImpaire::Acceptee)), "abcdefghi");
  EXPECT_EQ(DecrypterChaineAnsi("ab"), "");

  Octets octets;
  EXPECT_TRUE(HexaEnOctets("0A", octets, 1));
  EXPECT_EQ(octets, "\n");
  // Decoding is strict: small letters, an incomplete byte, a byte too many, a non-hexadecimal
  // digit and an empty text are refused.
  for (const char* texte : {"0a", "0A0", "0A0B", "0G", ""}) EXPECT_FALSE(HexaEnOctets(texte, octets, 1)) << texte;
  EXPECT_THROW(HexadecimalEnLoginCrypte(kDupont.substr(2)), EConvertError);
}

// The same old block, holding "éT", becomes "ÉT" as a login, since logins are put in capitals, but
// keeps its case as a password converted with TelleQuelle.
TEST(Cryptage, OldBlocksAreConverted) {
  EXPECT_EQ(DecrypterLogin(ConvertirAncienLoginCrypte(Bloc("01020304956DDA87F13954A600"))), "ÉT");
  EXPECT_EQ(
      DecrypterMotDePasse(ConvertirAncienMotDePasseCrypte(Bloc("01020304956DDA87F13954A600"), TypeCasse::TelleQuelle)),
      "éT");
  const TypeMotDePasseCrypte vide =
      ConvertirAncienMotDePasseCrypte(Bloc("010203042A50BEE2DC0B64969ADA830900"), TypeCasse::Majuscules);
  EXPECT_EQ(DecrypterMotDePasse(vide), "");
}

TEST(Codage, CodesKeepToTheirAlphabet) {
  const std::string sans = TCustomCodage::GetRandomString(21, {.sansRepetition = true});
  EXPECT_EQ(std::set<char>(sans.begin(), sans.end()).size(), 21u);
  const std::string long_ = TCustomCodage::GetRandomString(5000, {.avecChiffres = true, .melangerMinEtMaj = true});
  // 51 is 22 capitals, 22 small letters and 7 digits, once G, I, L, O, 0, 1 and 6 are left out.
  // With uniform draws, the chance that 5000 of them miss a given character is about e^-99, so the
  // exact count can be required.
  EXPECT_EQ(std::set<char>(long_.begin(), long_.end()).size(), 51u);
  EXPECT_EQ(long_.find_first_of("GILO016gilo"), std::string::npos);
}

}  // namespace
