/*
 * Checks how pictures, cursors and texts are prepared for display. Pictures are recoloured by a
 * TQobsSkinData when its colour set changes, or fetched by name from a TGestionCacheImages, which
 * may give a colour-blind variant. The other tests compare the shape of cursors, the shortened
 * form of texts and paths, and a hatching drawn pixel by pixel.
 */
#include "controles/peau/cache_images.h"
#include "controles/peau/curseurs.h"
#include "controles/peau/dessins.h"
#include "controles/peau/utilitaires_affichage.h"
#include "tests/controles/sur_le_bureau.h"

namespace {

using Peau = SurLeBureau;
using enum ClasseGraphique;

TEST_F(Peau, PicturesFollowTheColourSetAndKeepTheirOpacity) {
  QImage image(2, 1, QImage::Format_RGB32);
  image.setPixelColor(0, 0, EnQt(JeuDeDessin().CouleurFoncee));
  // Fuchsia marks the transparent pixels: this one must keep an alpha of 0 in each colour set.
  image.setPixelColor(1, 0, EnQt(clFuchsia));
  TQobsSkinData skin;
  skin.AddImageASkinnee(image, "Essai", false);
  // The sets follow each other on the same picture, so a colour lost in one change would show in
  // the next.
  for (const int jeu : {3, 0, 5, 2}) {
    skin.SetSkinJeuxCouleurs(kJeuxCouleurs[jeu]);
    EXPECT_EQ(skin.GetImageSkinnee("Essai")->pixelColor(0, 0), EnQt(kJeuxCouleurs[jeu].CouleurFoncee)) << jeu;
    EXPECT_EQ(skin.GetImageSkinnee("Essai")->pixelColor(1, 0).alpha(), 0);
  }
  // Names are matched with their case.
  EXPECT_EQ(skin.GetImageSkinnee("essai"), nullptr);
  EXPECT_EQ(CleJeuxCouleurs(kJeuxCouleurs[3]), "A66631C8C893EB3AF66CCC98DD9D6C2F2F1E5FFFE");
}

TEST_F(Peau, OnlyDeclaredPicturesHaveAColourBlindVariant) {
  TGestionCacheImages cache;
  DeclarerRessourcesDaltoniennes();
  InitTraitementsImage(cache);
  // Kept as a copy to compare with after the mode has changed.
  const QImage ordinaire = cache.GetImage("VerrouVert");
  SetModeDaltonien(true);
  // Changing the mode alone doesn't touch a picture already cached; it has to be forgotten before
  // the variant is loaded.
  EXPECT_EQ(cache.GetImage("VerrouVert"), ordinaire);
  cache.OublierImagesDaltoniennes();
  EXPECT_NE(cache.GetImage("VerrouVert"), ordinaire);
  EXPECT_EQ(ChargerGraphiqueRessource(TBitmap, "VerrouVert"), ordinaire);
  EXPECT_EQ(NomsImagesAVarianteDaltonienne().size(), 35);
  // An unknown name gives a picture of 2 by 2, so a greater width proves that the variant was
  // found.
  for (const auto nom : NomsImagesAVarianteDaltonienne()) EXPECT_GT(cache.GetImage(nom).width(), 2) << nom;
  // The mode is set outside the cache, so it is put back before the ordinary pictures are checked.
  SetModeDaltonien(false);
  EXPECT_EQ(cache.GetImage("CoursFixe12Encadrer").deviceIndependentSize(), QSize(12, 12));
  EXPECT_EQ(cache.GetImage("Inconnue").size(), QSize(2, 2));
  EXPECT_NE(TTraitementImageEcriture(TQoPngImage, "CarreBlanc16", "C", {}).Traitement(),
            cache.GetImage("CarreBlanc16"));
}

TEST_F(Peau, CursorsStayLoaded) {
  ChargerCurseursPersonnalises();
  LibererCurseursPersonnalises();
  // Releasing the cursors leaves them usable.
  EXPECT_EQ(CurseurPersonnalise(kCurseurClicDroit).shape(), Qt::BitmapCursor);
  EXPECT_EQ(CurseurPersonnalise(15).shape(), Qt::ForbiddenCursor);
  EXPECT_EQ(CurseurPersonnalise(32).shape(), Qt::ArrowCursor);
}

TEST_F(Peau, TextsAndPathsAreCutToFit) {
  // The width of the expected text plus one pixel, just enough room for it.
  const auto place = [](std::string_view texte) { return TQoRetaillageObjet::LargeurTexteSelonPolice({}, texte) + 1; };
  EXPECT_EQ(TQoEcrireTexte::Truncate("abcdef", {}, place("abc..."), "..."), "abc...");
  // One pixel too few for the second emoji: it must go whole, without leaving part of its bytes.
  EXPECT_EQ(TQoEcrireTexte::Truncate("a😀😀😀", {}, place("a😀😀") - 2, ""), "a😀");
  // When even the dots don't fit, the text comes back uncut, but a width of 0 gives an empty one.
  EXPECT_EQ(TQoEcrireTexte::Truncate("abcdef", {}, 1, "..."), "abcdef");
  EXPECT_EQ(TQoEcrireTexte::Truncate("abcdef", {}, 0, "..."), "");
  // The cut falls in the middle: the root and the end of the path stay, and the file name loses
  // its beginning only when the room is smaller still.
  const std::pair<std::string, std::string> chemins[] = {
      {R"(C:\premier\second\tiers\quart\base.cmx)", R"(C:\...\quart\base.cmx)"},
      {R"(\\hote\partage\dossier\bases\base.cmx)", R"(\\hote\pa...\bases\base.cmx)"},
      {"/premier/second/tiers/base.cmx", "/prem.../tiers/base.cmx"},
      {"/premier/second/tiers/base.cmx", "/...se.cmx"},
      {"/un_dossier/base.cmx", "/un.../base.cmx"},
  };
  for (const auto& [chemin, court] : chemins) EXPECT_EQ(TQoEcrireTexte::TruncatePath(chemin, {}, place(court)), court);
  EXPECT_EQ(TQoEcrireTexte::TruncatePath("/premier/second/tiers/base.cmx", {}, 1), "/...");
  EXPECT_EQ(TQoEcrireTexte::TruncatePath("/a/base.cmx", {}, 1), "/a/base.cmx");
}

TEST_F(Peau, HatchingShiftsByOnePixelARowAndAGradientMayHaveOneColour) {
  QImage image(8, 4, QImage::Format_RGB32);
  {
    // The block ends the painter before the pixels are read.
    QPainter peintre(&image);
    TQoDessinerObjet::DrawGradient(peintre, {5, 5, 13, 9}, true, std::array{clWhite});
    TQoDessinerObjet::DessinerHachures(peintre, {0, 0, 8, 4}, 3, 1, clBlack);
  }
  std::string dessin;
  for (int i = 0; i < 32; ++i) dessin += image.pixel(i % 8, i / 8) == 0xFFFFFFFF ? '.' : '#';
  // Three black pixels and one white make a period of 4: white is at 1 and 5 in the first row, 2
  // and 6 in the second, and comes round to 0 and 4 in the fourth.
  EXPECT_EQ(dessin,
            "#.###.##"
            "##.###.#"
            "###.###."
            ".###.###");
}

}  // namespace
