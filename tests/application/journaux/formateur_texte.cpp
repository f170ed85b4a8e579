#include "application/journaux/formateur_texte.h"

#include <gtest/gtest.h>

namespace {

enum class Saison { Hiver, Ete };

TEST(FormateurTexte, OneLineAValue) {
  Octets texte;
  TFormateurTexte formateur(texte, "# ");
  formateur.WriteStartingBlock("Donnee");
  formateur.Write(true);
  formateur.Write(std::uint8_t{200});
  formateur.Write(-5);
  formateur.Write(0.1);
  formateur.Write(Saison::Ete);
  formateur.WriteStartingBlock("Dedans");
  formateur.Write(std::string());
  formateur.WriteEndingBlock();
  formateur.WriteEndingBlock();
  formateur.WriteEndingBlock();
  formateur.Write(TDateTime(40597.5));
  formateur.Write(
      TGuid{{0x8B, 0x9B, 0x4F, 0x45, 0x59, 0x6D, 0x4D, 0x4B, 0xA0, 0xD5, 0x0B, 0x40, 0xAF, 0xB5, 0xF8, 0x80}});
  EXPECT_EQ(texte,
            "# Donnee\r\n  true\r\n  200\r\n  -5\r\n  0.1\r\n  Ete\r\n  Dedans\r\n    \r\n2011-02-23T12:00:00\r\n"
            "{454F9B8B-6D59-4B4D-A0D5-0B40AFB5F880}\r\n");
}

TEST(FormateurTexte, ACharacterIsItself) {
  Octets texte;
  TCustomFormateurTexte(texte).Write(u'é');
  EXPECT_EQ(texte, "é");
}

}  // namespace
