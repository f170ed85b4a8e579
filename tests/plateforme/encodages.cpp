/*
 * Encodes one text in five encodings, reads it back, and checks that a signature put before the
 * bytes is recognised and skipped. The clef lies beyond U+FFFF, so it takes two units in UTF-16
 * but a single '?' where it cannot be written.
 */
#include "plateforme/encodages.h"

#include <gtest/gtest.h>

using namespace std::string_literals;

namespace {

TEST(Encodages, BytesOfAText) {
  const std::string texte = "Ég€𝄞";
  struct Cas {
    TypeEncodage encodage;
    Octets octets;
    std::string relu;
  };
  for (const auto& [encodage, octets, relu] :
       std::vector<Cas>{{TypeEncodage::Utf8, texte, texte},
                        {TypeEncodage::Utf16, "\xC9\0g\0\xAC\x20\x34\xD8\x1E\xDD"s, texte},
                        {TypeEncodage::Utf16Inverse, "\0\xC9\0g\x20\xAC\xD8\x34\xDD\x1E"s, texte},
                        {TypeEncodage::Cp1252, "\xC9g\x80?", "Ég€?"},
                        {TypeEncodage::Ascii, "?g??", "?g??"}}) {
    EXPECT_EQ(EncoderTexte(texte, encodage), octets);
    EXPECT_EQ(DecoderTexte(octets, encodage), relu);

    TypeEncodage trouve;
    const Octets fichier = Octets(SignatureEncodage(encodage)) + octets;
    const std::size_t debut = DetecterEncodage(fichier, trouve, encodage);
    EXPECT_EQ(trouve, encodage);
    EXPECT_EQ(fichier.substr(debut), octets);
  }
  TypeEncodage trouve;
  // Two bytes of the three-byte UTF-8 signature count as none: the fallback is kept and no byte is
  // skipped.
  EXPECT_EQ(DetecterEncodage("\xEF\xBB", trouve, TypeEncodage::Cp1252), 0u);
  EXPECT_EQ(trouve, TypeEncodage::Cp1252);
}

}  // namespace
