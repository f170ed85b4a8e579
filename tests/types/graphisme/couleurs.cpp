/*
 * Checks the conversions of colours between TColor, RGB, HSL, HSV and text, then the choice of a
 * dominant colour, the tinting of pixels and the choice of a readable text colour. Expected values
 * are mostly TColor numbers, with red in the low byte. Teinter turns such numbers into pixels, has
 * them changed in place and turns them back, so the tinting tests can compare plain lists.
 */
#include "types/graphisme/couleurs.h"

#include <gtest/gtest.h>

#include <vector>

#include "types/erreurs.h"
#include "types/graphisme/bitmap_change_color.h"
#include "types/graphisme/contraste.h"

namespace {

using Couleurs = TUtilitairesCouleur;
using Conversions = TMethodesConversionGraphique;

// Red is the low byte and blue the high one, the reverse of HTML: 0x0080FF is written "#FF8000".
constexpr TColor kRouge = 0x0000FF;
constexpr TColor kVert = 0x00FF00;
constexpr TColor kBleu = 0xFF0000;

TEST(Couleurs, Models) {
  struct Cas {
    TColor couleur;
    CouleurHSL hsl;
    CouleurHSV hsv;
  };
  // 0x336699 has red 153, green 102 and blue 51. Its hue is 60 * (102 - 51) / (153 - 51) = 30, its
  // HSV saturation 102 / 153, rounded to 67, and its value 153 / 255 = 60. For 0x0200FF the hue is
  // about 359.5, which rounds to 360 and is not brought back to 0.
  for (const auto& [couleur, hsl, hsv] : std::vector<Cas>{{kRouge, {0, 100, 50}, {0, 100, 100}},
                                                          {kVert, {120, 100, 50}, {120, 100, 100}},
                                                          {kBleu, {240, 100, 50}, {240, 100, 100}},
                                                          {0xFFFFFF, {0, 0, 100}, {0, 0, 100}},
                                                          {0x000000, {0, 0, 0}, {0, 0, 0}},
                                                          {0x336699, {30, 50, 40}, {30, 67, 60}},
                                                          {0x0200FF, {360, 100, 50}, {360, 100, 100}}}) {
    const CouleurHSL enHsl = Couleurs::RGBtoHSL(couleur);
    EXPECT_EQ(std::tuple(enHsl.Teinte, enHsl.Saturation, enHsl.Luminance),
              std::tuple(hsl.Teinte, hsl.Saturation, hsl.Luminance))
        << couleur;
    const CouleurHSV enHsv = Couleurs::RGBtoHSV(couleur);
    EXPECT_EQ(std::tuple(enHsv.Teinte, enHsv.Saturation, enHsv.Valeur),
              std::tuple(hsv.Teinte, hsv.Saturation, hsv.Valeur))
        << couleur;
  }
  EXPECT_EQ(Couleurs::HSVtoRGB({360, 100, 100}), 0xFF00FF);
}

// Whole degrees and hundredths lose a little.
TEST(Couleurs, ModelsReadBackNearly) {
  // The step changes all three channels at once and tries 242 colours spread over the whole range.
  for (TColor couleur = 0; couleur <= 0xFFFFFF; couleur += 0x010F07) {
    // A rounded hue of 360 does not read back near its colour: HSVtoRGB makes 0xFF00FF of it, as
    // the test above expects.
    if (Couleurs::RGBtoHSV(couleur).Teinte == 360) continue;
    const TypeCouleurRGB avant = Couleurs::GetRGB(couleur);
    for (const TColor relue :
         {Couleurs::HSLtoRGB(Couleurs::RGBtoHSL(couleur)), Couleurs::HSVtoRGB(Couleurs::RGBtoHSV(couleur))}) {
      const TypeCouleurRGB apres = Couleurs::GetRGB(relue);
      ASSERT_NEAR(avant.Rouge, apres.Rouge, 5) << couleur;
      ASSERT_NEAR(avant.Vert, apres.Vert, 5) << couleur;
      ASSERT_NEAR(avant.Bleu, apres.Bleu, 5) << couleur;
    }
  }
}

TEST(Couleurs, Texts) {
  EXPECT_EQ(Conversions::TColorToStringHtml(0x0080FF), "#FF8000");
  EXPECT_EQ(Conversions::StringHtmlToTColor("#ff8000"), 0x0080FF);
  // Exactly a hash and six hexadecimal digits are accepted; empty, short, long or non-hexadecimal
  // texts throw.
  for (const char* faux : {"", "#FF80", "#FF80ZZ", "#FF800000"}) {
    EXPECT_THROW(Conversions::StringHtmlToTColor(faux), EConvertError) << faux;
  }
  // A dollar sign announces hexadecimal. "$FF00000F" does not fit a positive 32-bit integer and
  // wraps to 4278190095 - 4294967296 = -16777201. Unlike the HTML form, an unreadable text gives 0
  // and does not throw.
  for (const auto& [texte, couleur] : std::vector<std::pair<const char*, TColor>>{
           {"$0080FF", 0x0080FF}, {"255", kRouge}, {"-16777201", -16777201}, {"$FF00000F", -16777201}, {"rouge", 0}}) {
    EXPECT_EQ(Conversions::StringToTColor(texte), couleur) << texte;
  }
  const TFontStyles styles{TFontStyle::fsBold, TFontStyle::fsItalic};
  // The names follow each other without a separator, and reading them back respects case: "fsbold"
  // gives an empty set.
  EXPECT_EQ(Conversions::TFontStylesToString(styles), "fsBoldfsItalic");
  EXPECT_EQ(Conversions::StringToTFontStyles("fsBoldfsItalic"), styles);
  EXPECT_TRUE(Conversions::StringToTFontStyles("fsbold").EstVide());
}

TEST(Couleurs, MostFrequentIsTheFirstToGetThere) {
  const TypeCouleurRGB rouge = Couleurs::GetRGB(kRouge);
  const TypeCouleurRGB bleu = Couleurs::GetRGB(kBleu);
  // Both colours occur twice, but blue reaches two at the third pixel and red only at the fourth.
  EXPECT_EQ(Couleurs::CouleurDominante(std::vector{rouge, bleu, bleu, rouge}), kBleu);
  EXPECT_EQ(Couleurs::CouleurDominante({}), 0);
}

std::vector<TColor> Teinter(TBitmapChangeColor& teinture, const std::vector<TColor>& couleurs) {
  std::vector<TypeCouleurRGB> pixels;
  for (const TColor couleur : couleurs) pixels.push_back(Couleurs::GetRGB(couleur));
  // The pixels are changed in place; the answer is expected to be true unless the list is empty.
  EXPECT_EQ(teinture.ChangeImage(pixels), !couleurs.empty());
  std::vector<TColor> resultat;
  for (const TypeCouleurRGB pixel : pixels) resultat.push_back(Couleurs::SetRGB(pixel));
  return resultat;
}

TEST(BitmapChangeColor, TintsWhatIsNeitherGreyNorTransparent) {
  TBitmapChangeColor teinture;
  teinture.AjouterCouleursEnCorrespondance(kRouge, kVert);
  // Blue has no match of its own and still takes the green hue, keeping its lightness: half blue
  // 0x800000 becomes half green 0x008000. Greys, black and white have no hue to replace, and
  // 0xFF00FF is left alone as transparent.
  EXPECT_EQ(Teinter(teinture, {kRouge, kBleu, 0x800000, 0x808080, 0, 0xFFFFFF, 0xFF00FF}),
            (std::vector<TColor>{kVert, kVert, 0x008000, 0x808080, 0, 0xFFFFFF, 0xFF00FF}));
  EXPECT_TRUE(Teinter(teinture, {}).empty());

  TBitmapChangeColor seules;
  // With this flag, a colour without a match stays as it is instead of taking the tint.
  seules.ChangeSeulementCouleursDuJeuDeCouleur = true;
  seules.AjouterCouleursEnCorrespondance(kRouge, 0);
  EXPECT_EQ(Teinter(seules, {kRouge, kBleu}), (std::vector<TColor>{0, kBleu}));
}

TEST(BitmapChangeColor, TintsRedWithoutColoursAndForAHueOf360) {
  TBitmapChangeColor sansCouleurs;
  EXPECT_EQ(Teinter(sansCouleurs, {kBleu}), std::vector{kRouge});
  TBitmapChangeColor presqueRouge;
  // The target's hue rounds to 360. Here it counts as 0, so blue becomes pure red.
  presqueRouge.AjouterCouleursEnCorrespondance(kVert, 0x0200FF);
  EXPECT_EQ(Teinter(presqueRouge, {kBleu}), std::vector{kRouge});
}

TEST(Couleurs, TextsStandOutFromTheirBackground) {
  constexpr TColor kBlanc = 0xFFFFFF, kNoir = 0, kMarine = 0x800000, kJaune = 0x00FFFF;
  for (const TColor fond : {kMarine, kBleu, kNoir}) EXPECT_EQ(CouleurTexteContrastee(fond), kBlanc) << fond;
  // Pure red takes black text whereas pure blue takes white, so the channels do not weigh the
  // same.
  for (const TColor fond : {kJaune, kRouge, kBlanc}) EXPECT_EQ(CouleurTexteContrastee(fond), kNoir) << fond;
  EXPECT_EQ(CouleurTexteContrastee(clBtnFace), kNoir);  // its low byte alone would be a dark red
}

}  // namespace
