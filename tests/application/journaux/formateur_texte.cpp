/*
 * Checks that values are written as text, one a line and indented by block, and that such text
 * gives the same value when read back. The formatters append to a buffer that the test owns.
 * LireValeurTexte goes the other way and throws on a text that doesn't fit the type asked for.
 */
#include "application/journaux/formateur_texte.h"

#include <gtest/gtest.h>

#include "application/journaux/valeur_texte.h"
#include "fondation/valeurs/guid.h"

namespace {

// Goes into the text by the name of its value: Saison::Ete is written "Ete", not 1.
enum class Saison { Hiver, Ete };

TEST(FormateurTexte, OneLineAValue) {
  Octets texte;
  // The prefix stands before the outermost block's name only; the lines inside get spaces instead.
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
  // One end more than there were beginnings: the indentation must stay at zero, as the date at the
  // margin shows.
  formateur.WriteEndingBlock();
  // 40597 whole days give 2011-02-23, and the half day gives noon.
  formateur.Write(TDateTime(40597.5));
  // The first three groups are stored low byte first: 8B 9B 4F 45 is printed 454F9B8B. The last
  // eight bytes keep their order.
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

TEST(FormateurTexte, WhatItWritesIsReadBack) {
  const auto relire = []<typename T>(const T& valeur) {
    Octets texte;
    TCustomFormateurTexte(texte).Write(valeur);
    EXPECT_TRUE(LireValeurTexte<T>(texte) == valeur) << texte;
  };
  [&](const auto&... valeurs) { (relire(valeurs), ...); }(true, false, u'é', std::int8_t{-128}, Cardinal{0xFFFFFFFF},
                                                          std::numeric_limits<std::int64_t>::min(), 0.5f, -1.25e20,
                                                          Saison::Ete, std::string(" a "), TQoFactoryGUID::Creer());
}

// Gives the message of the refusal, or an empty string if the text was accepted.
template <typename T>
std::string RefusDeLecture(std::string_view texte) try {
  LireValeurTexte<T>(texte);
  return "";
} catch (const std::exception& erreur) {
  return erreur.what();
}

TEST(FormateurTexte, OtherTextsAreRefused) {
  EXPECT_EQ(RefusDeLecture<bool>("vrai"), "'vrai' n'est pas une valeur booléenne");
  EXPECT_EQ(RefusDeLecture<std::uint8_t>("300"), "Débordement d'entier");
  // Must not wrap round to 4294967295.
  EXPECT_EQ(RefusDeLecture<Cardinal>("-1"), "Débordement d'entier");
  EXPECT_EQ(RefusDeLecture<char16_t>("ab"), "L'expression \"ab\" n'a pas le nombre de caractères attendu.");
  EXPECT_EQ(RefusDeLecture<Saison>("Automne"), "Erreur de lecture du flux");
  // The wording is left open here, only the refusal counts: a space too many, nothing at all, a
  // number beyond the range of float, a decimal comma, an empty GUID.
  for (const std::string& refus :
       {RefusDeLecture<Integer>("1 "), RefusDeLecture<Integer>(""), RefusDeLecture<float>("1e39"),
        RefusDeLecture<double>("1,5"), RefusDeLecture<TGuid>("{}")}) {
    EXPECT_NE(refus, "");
  }
}

}  // namespace
