#include "http/cryptage_internet.h"

#include <gtest/gtest.h>

#include "plateforme/textes.h"

namespace {

using C = TCryptageInternet;

struct Cadrage {
  std::string_view nom;
  std::string (*coder)(std::string_view, std::string_view);
  std::string (*decoder)(std::string_view, std::string_view);
  bool unicode;
};
const Cadrage kCadrages[] = {
    {"AES", C::FluxCrypteString, C::FluxDecrypteString, false},
    {"AES UTF-8", C::FluxCrypteStringUtf8, C::FluxDecrypteStringUtf8, true},
    {"hexa", C::FluxStringToHexadecimal, C::FluxHexadecimalToString, false},
    {"leger", C::FluxServeurVersClientLeger, C::FluxClientLegerVersServeur, true},
    {"web service", C::FluxCrypteStringWebService, C::FluxDecrypteStringWebService, false},
};

TEST(CryptageInternet, FramedTextsComeBackWithTheirKeyOnly) {
  for (const Cadrage& cadrage : kCadrages) {
    EXPECT_EQ(cadrage.coder("", "cle").size(), 42u) << cadrage.nom;
    EXPECT_EQ(cadrage.decoder(cadrage.coder("", "cle"), "cle"), "") << cadrage.nom;
    for (const std::string texte : {"a", "0123456789abcdef", "0123456789abcdefg", "Élève n° 5 à 3 €", "Ω ж 漢"}) {
      const std::string code = cadrage.coder(texte, "clé");
      const std::string attendu = cadrage.unicode ? texte : DepuisCp1252(EnCp1252(texte));
      EXPECT_EQ(cadrage.decoder(code, "clé"), attendu) << cadrage.nom;
      EXPECT_EQ(cadrage.decoder(code, "autre"), "") << cadrage.nom;
      EXPECT_EQ(cadrage.decoder(code.substr(0, code.size() - 1), "clé"), "") << cadrage.nom;
    }
  }
}

TEST(CryptageInternet, WhatTheClientReads) {
  // MD5 of "abccle", length, shifted letters.
  EXPECT_EQ(C::FluxServeurVersClientLeger("abc", "cle"), C::HashageMd5Buffer("abccle") + "0000000003bdd");
  EXPECT_EQ(C::FluxStringToHexadecimal("abc", "cle"),
            C::HashageMd5Buffer("abccle") + "000000000361626330303030303030303030303030");
  // A half of a surrogate pair that moves leaves the pair broken.
  EXPECT_EQ(C::FluxClientLegerVersServeur(C::FluxServeurVersClientLeger("a\U0001F3FFb", "k"), "k"), "a&#127999;b");
}

TEST(CryptageInternet, ServiceAccountsAndByteArrays) {
  const std::string code = C::CrypterStringService("5 loginmot de passe", "0123456789ABCDEF0");
  EXPECT_TRUE(C::EstEnHexadecimal(code));
  EXPECT_EQ(C::DecrypterStringService(code, "0123456789ABCDEF0"), "5 loginmot de passe");
  EXPECT_EQ(C::DecrypterStringService(code, "0123456789ABCDEF1"), "");
  EXPECT_EQ(C::DecrypterStringService("ABC", "0123456789ABCDEF0"), "");

  for (const std::size_t taille : {0, 15, 16, 17}) {
    const Octets octets(taille, '\xFF');
    const Octets chiffres = C::FluxByteCryptage(octets, "cle");
    EXPECT_EQ(chiffres.size(), 16 + (taille + 15) / 16 * 16);
    EXPECT_EQ(C::FluxByteDeCryptage(chiffres, "cle"), octets);
  }
  EXPECT_EQ(C::FluxByteDeCryptage("court", "cle"), "");
}

TEST(CryptageInternet, RandomTexts) {
  const std::string melange = C::AjouterTexteAleatoire("aéb");
  EXPECT_EQ(LongueurUtf16(melange), 6u);
  EXPECT_EQ(C::EnleverTexteAleatoire("xaybz"), "ab");
  EXPECT_EQ(C::EnleverTexteAleatoire("x" + melange), "aéb");
  for (const auto& [taille, attendu] : {std::pair(9, 16), std::pair(8, 16), std::pair(16, 16), std::pair(0, 0)}) {
    EXPECT_EQ(C::CompleterAvecTexteAleatoire(std::string(static_cast<std::size_t>(taille), 'a')).size(),
              static_cast<std::size_t>(attendu));
  }
  EXPECT_EQ(LongueurUtf16(C::GenererAleasUnicode(50)), 50u);
}

TEST(CryptageInternet, HexadecimalTextsAreCapitals) {
  EXPECT_EQ(C::CodageHexadecimalToString("E9"), "é");
  EXPECT_EQ(C::CodageHexadecimalToStringUnicode("C3A9"), "é");
  for (const std::string_view faux : {"e9", "E", "G0"}) EXPECT_EQ(C::CodageHexadecimalToString(faux), "");
}

TEST(CryptageInternet, DocumentsMayBeCodedPieceByPiece) {
  for (const std::string debut : {"", "abc", "Zoé", "😀 "}) {
    TCodageClientLeger codage;
    std::string corps;
    for (const std::string& morceau : {debut, std::string("été"), std::string("x")}) corps += codage.Coder(morceau);
    EXPECT_EQ(codage.Entete("clé") + corps, C::FluxServeurVersClientLeger(debut + "étéx", "clé")) << debut;
  }
}

TEST(CryptageInternet, PassesItsOwnTest) { EXPECT_TRUE(TCryptageInternet::Autotest()); }

}  // namespace
