/*
 * Checks text helpers against literal results, many of them on French words: an accented letter
 * takes two bytes in UTF-8, so a helper that counted bytes would give another width, position or
 * mask. Several helpers change their argument in place, so the order of the calls matters within a
 * test. The line-break tests cover conversion between kinds and cutting to a width.
 */
#include "types/textes/chaine.h"

#include <gtest/gtest.h>

#include <array>
#include <vector>

#include "types/textes/retours_chariot.h"

namespace {

TEST(Chaine, CharactersAreReplacedOneAfterTheOther) {
  std::string texte = "aébéc";
  // Each character of the second argument becomes the whole third: é first gives "aabbabc", then b
  // gives "aaababaabc".
  TMethodesChaine::RemplacerCaracteres(texte, "éb", "ab");
  EXPECT_EQ(texte, "aaababaabc");  // the b of the first pass falls to the second
  TMethodesChaine::EnleverCaracteres(texte, "ac");
  EXPECT_EQ(texte, "bbb");
  texte = "n° 12-3é4";
  TMethodesChaine::EnleverCaracteresNonNumerique(texte);
  EXPECT_EQ(texte, "1234");
  EXPECT_EQ(TMethodesChaine::RemplacerEnPosition("nom.txt", ".", ".bak"), "nom.bak");
  // Without the marker the new ending is appended; with it, everything from the marker on is
  // replaced.
  EXPECT_EQ(TMethodesChaine::RemplacerEnPosition("nom", ".", ".bak"), "nom.bak");
}

TEST(Chaine, WidthsCountCharacters) {
  EXPECT_EQ(TMethodesChaine::CopierEtBourrerDeBlancs("été", 5), "été  ");
  // A string longer than the width is returned whole, whereas the fixed array below cuts at its
  // size.
  EXPECT_EQ(TMethodesChaine::CopierEtBourrerDeBlancs("été", 2), "été");
  std::array<char16_t, 4> fixe;
  TMethodesChaine::CopierEtBourrerDeBlancs("été", fixe);
  EXPECT_EQ(std::u16string_view(fixe.data(), 4), u"été ");
  TMethodesChaine::CopierEtBourrerDeBlancs("étés!", fixe);
  EXPECT_EQ(std::u16string_view(fixe.data(), 4), u"étés");
  std::string texte = "été";
  TMethodesChaine::Masquer(texte, '*');
  EXPECT_EQ(texte, "***");
}

TEST(Chaine, BlanksAround) {
  std::string texte = " \tx  ";
  EXPECT_EQ(TMethodesChaine::CompterEtEnleverLesBlancsAuDebutEtALaFin(texte), 4u);
  EXPECT_EQ(texte, "x");
  texte = "  ";
  // Blanks that are both leading and trailing count once.
  EXPECT_EQ(TMethodesChaine::CompterEtEnleverLesBlancsAuDebutEtALaFin(texte), 2u);
  EXPECT_EQ(texte, "");
}

TEST(Chaine, ListIsConsumedElementByElement) {
  std::string_view liste = "a;;b";
  std::vector<std::string_view> elements;
  while (!liste.empty()) elements.push_back(TMethodesChaine::ExtraireChaineDelim(liste, ";"));
  EXPECT_EQ(elements, (std::vector<std::string_view>{"a", "", "b"}));
  EXPECT_EQ(TMethodesChaine::ExtraireChaineDelim(liste, ";"), "");
}

TEST(Chaine, FileNamesKeepToAscii) {
  EXPECT_EQ(NomFichierAscii("Emploi du temps: 3ème/A?"), "Emploi_du_temps_3meA");
  // The musical sign is a single character outside Cp1252 and gives a single question mark; Œ
  // exists there and stays.
  EXPECT_EQ(RestreindreAEncodage("Œuf 𝄞", TypeEncodage::Cp1252), "Œuf ?");
  EXPECT_TRUE(ContientCaracteresNonAscii("é"));
  EXPECT_FALSE(ContientCaracteresNonAscii("e\x7F"));
}

TEST(RetoursChariot, AnyMixtureBecomesOneKind) {
  // LF followed by CR is two breaks, unlike CR LF, so d gets two.
  EXPECT_EQ(ConvertirRetoursChariot("a\r\nb\rc\nd\n\r", TypeRetourChariot::CrLf), "a\r\nb\r\nc\r\nd\r\n\r\n");
  EXPECT_EQ(ConvertirRetoursChariot("a\r\nb\rc\n", TypeRetourChariot::Lf), "a\nb\nc\n");
  EXPECT_EQ(ConvertirRetoursChariot("a\r\nb\rc\n", TypeRetourChariot::Cr), "a\rb\rc\r");
}

TEST(RetoursChariot, LongLinesAreCutAtSpaces) {
  struct Cas {
    const char* texte;
    std::size_t largeur;
    const char* coupe;
  };
  // Widths count characters, the space stays on the line it closes, a separator already present
  // restarts the count, and width 0 acts as 1. With 4, "é é é" gives "é é " then "é".
  for (const auto& [texte, largeur, coupe] : std::vector<Cas>{{"abcdef ghijkl", 8, "abcdef |ghijkl"},
                                                              {"abcdefghijkl", 5, "abcde|fghij|kl"},
                                                              {"abcd|efghi", 10, "abcd|efghi"},
                                                              {"é é é|ab cd", 4, "é é |é|ab |cd"},
                                                              {"ab|", 2, "ab|"},
                                                              {"ab", 0, "a|b"},
                                                              {"", 3, ""}}) {
    EXPECT_EQ(CouperLignesAvecSeparateur(texte, "|", largeur), coupe) << texte;
  }
  EXPECT_EQ(CouperLignesAvecSeparateur("abc", "", 2), "abc");
  EXPECT_EQ(CouperLignes("abc", 2, TypeRetourChariot::CrLf), "ab\r\nc");
}

TEST(Chaine, PositionsCountCharacters) {
  // Positions start at 1, which leaves 0 for not found.
  EXPECT_EQ(TMethodesChaine::PositionDernierCaractere(u'é', "été à"), 3u);
  EXPECT_EQ(TMethodesChaine::PositionDernierBlanc("été à"), 4u);
  EXPECT_EQ(TMethodesChaine::PositionDerniereChaine("x", "été"), 0u);
  EXPECT_TRUE(TMethodesChaine::CaracteresIdentiques(u'é', u'É'));
  EXPECT_FALSE(TMethodesChaine::CaracteresIdentiques(u'é', u'e'));
}

}  // namespace
