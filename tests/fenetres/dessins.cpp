#include <gtest/gtest.h>

#include <QBuffer>
#include <functional>

#include "controles/peau/utilitaires_affichage.h"
#include "domaine/base_xi.h"
#include "fenetres/dessins/logo.h"
#include "fenetres/dessins/sites.h"

namespace {

constexpr TColor kPapier = 0xE0F0F0;

// What a drawing leaves in a cell that stands at (10, 10) on a larger sheet.
class Feuille {
 public:
  Feuille(QSize taille, const std::function<void(TCanvas&, const TRect&)>& dessiner)
      : FImage(taille + QSize(60, 20), QImage::Format_RGB32) {
    FImage.fill(EnQt(kPapier));
    TCanvas canvas(FImage);
    canvas.Brush.Color = kPapier;
    dessiner(canvas, DepuisQt(QRect({10, 10}, taille)));
    EXPECT_EQ(canvas.Brush.Color, kPapier);
    EXPECT_EQ(canvas.Font, TFont());
  }
  // Around the pixels of that colour, from the corner of the cell.
  QRect Tache(TColor couleur) const {
    return Autour([&](TColor pixel) { return pixel == couleur; });
  }
  QRect Encre() const {
    return Autour([](TColor pixel) { return pixel != kPapier; });
  }
  bool operator==(const Feuille&) const = default;

 private:
  QRect Autour(const std::function<bool(TColor)>& retenu) const {
    QRect tache;
    for (int y = 0; y < FImage.height(); ++y) {
      for (int x = 0; x < FImage.width(); ++x) {
        if (retenu(DepuisQt(FImage.pixelColor(x, y)))) tache |= QRect(x - 10, y - 10, 1, 1);
      }
    }
    return tache;
  }
  QImage FImage;
};

struct LEntete : testing::Test {
  LEntete() {
    QImage rouge(4, 4, QImage::Format_RGB32);
    rouge.fill(EnQt(clRed));
    QBuffer fichier;
    rouge.save(&fichier, "BMP");
    entete.BitmapLogo = fichier.data().toStdString();
    entete.TailleR = 84;
    entete.AffichageCadre = false;
  }
  Feuille Dessin(const OptionsLogo& options = {}, QSize taille = {252, 84}) const {
    return {taille, [&](TCanvas& canvas, const TRect& rect) { CreationLogo(entete, canvas, rect, options); }};
  }
  TypeParametresEtablissementEntete entete;
};

TEST_F(LEntete, ThePictureTakesItsShareAndTheTextTheRest) {
  EXPECT_EQ(Dessin().Tache(clRed), QRect(0, 0, 84, 84));
  EXPECT_EQ(Dessin({.Imprime = true, .TailleHorizontale = 50, .TailleVerticale = 21}, {505, 168}).Tache(clRed),
            QRect(0, 0, 100, 42));
  entete.TailleB = 30;
  entete.Texte[1] = "HHH";
  entete.Couleur[1] = clBlue;
  entete.Height[1] = 20;
  const QRect aDroite = Dessin().Tache(clBlue);
  entete.AffichageADroite = false;
  EXPECT_EQ(Dessin().Tache(clBlue), aDroite.translated(-84, 30));
  entete.AfficherLeTexte = false;
  entete.AffichageCadre = true;
  EXPECT_EQ(Dessin().Tache(clBlue), QRect());
  EXPECT_EQ(Dessin().Tache(clBlack), QRect(0, 0, 252, 84));

  entete.TailleR = entete.TailleB = 0xFFFFFFFF;
  EXPECT_TRUE(Dessin().Tache(clRed).contains(QRect(1, 1, 250, 82)));
}

TEST_F(LEntete, LinesAreAlignedScaledAndCut) {
  entete.AfficherLeLogo = false;
  entete.Texte[0] = "HHHH";
  const int largeur = TQoRetaillageObjet::LargeurTexteSelonPolice({.Size = 9}, "HHHH");
  const int libre = 252 - 2 * TQoRetaillageObjet::LargeurTexteSelonPolice({}, "w") - largeur;
  const QRect gauche = Dessin().Encre();
  for (const auto& [alignement, retrait] : {std::pair(at_Centre, libre / 2), {at_Droit, libre}, {at_Gauche, 0}}) {
    entete.AlignementTexte = alignement;
    EXPECT_EQ(Dessin().Encre(), gauche.translated(retrait, 0));
  }
  EXPECT_GT(Dessin({.YRes = 216}).Encre().width(), 2 * gauche.width() - 4);
  EXPECT_EQ(Dessin({.Imprime = true, .YRes = 216}).Encre(), gauche);

  EXPECT_EQ(Dessin({}, {largeur, 84}).Encre(), gauche);
  const Feuille coupee = Dessin({}, {largeur - 1, 84});
  entete.Texte[0] = "HHH";
  EXPECT_TRUE(coupee == Dessin({}, {largeur - 1, 84}));
}

TEST(LesSitesDessines, ATriangleStandsBeforeOrAfterTheName) {
  TBaseXiCX base(0);
  const Cardinal nord = base.Site.CreerArticle({.Ident = 7, .Nom = "Nord", .Couleur = clRed});
  const auto triangle = [&](int hauteur, bool avant, bool peindre = true) {
    return Feuille({100, hauteur},
                   [&](TCanvas& canvas, const TRect& rect) {
                     AfficherSiteAvecTriangleCouleur(base.Site, canvas, rect, "Nord", {peindre, nord, avant});
                   })
        .Tache(clRed);
  };
  const int fin = 5 + TQoRetaillageObjet::LargeurTexteSelonPolice({}, "Nord");
  // Its slanted edges are blended: only its base is sharp.
  for (const auto& [hauteur, pied] : {std::pair(10, 9), {14, 13}, {15, 11}, {16, 12}, {21, 15}}) {
    EXPECT_EQ(triangle(hauteur, true).bottom() + 1, pied) << hauteur;
    EXPECT_EQ(triangle(hauteur, true).left(), 4) << hauteur;
    EXPECT_EQ(triangle(hauteur, false).left(), fin + 5) << hauteur;
  }
  EXPECT_EQ(triangle(4, true), QRect());
  EXPECT_EQ(triangle(16, true, false), QRect());
}

TEST(LesSitesDessines, SquaresAndSignsKeepToTheCell) {
  const auto dessin = [](std::vector<TypeNomEtCouleur> sites, const CarresDeSites& carres, QSize taille = {200, 25}) {
    return Feuille(taille, [&](TCanvas& canvas, const TRect& rect) {
      AfficherSitesAvecCarreCouleur(canvas, rect, sites, carres);
    });
  };
  const TypeNomEtCouleur nord{"Nord", clNavy}, sud{"Sud", clRed};
  EXPECT_EQ(dessin({nord}, {}).Tache(clWhite), QRect(5, 6, 8, 13));
  EXPECT_EQ(dessin({nord}, {}).Tache(clNavy), QRect(6, 7, 6, 11));
  EXPECT_EQ(dessin({nord}, {}, {200, 14}).Tache(clWhite), QRect(5, 3, 8, 8));
  const int place = 13 + TQoRetaillageObjet::LargeurTexteSelonPolice({}, "Nord");
  EXPECT_EQ(dessin({nord}, {.GenreAffichage = TypeGenreAffichageSites::GA_Grille}).Tache(clWhite),
            QRect((200 - place) / 2, 1, 7, 23));

  const QSize etroite(place + 4, 25);
  EXPECT_TRUE(dessin({nord, sud}, {}, etroite) == dessin({nord}, {}, etroite));
  for (int largeur = 1; largeur < 120; largeur += 7) {
    EXPECT_LT(dessin({nord, sud}, {.AvecChevrons = true}, {largeur, 25}).Encre().right(), largeur);
  }
  EXPECT_FALSE(dessin({nord}, {.AvecChevrons = true}) == dessin({nord}, {}));
  EXPECT_TRUE(dessin({nord, {}}, {.AvecChevrons = true}) == dessin({nord, {}}, {}));
  EXPECT_EQ(dessin({{}}, {}).Encre(), QRect());
  EXPECT_TRUE(dessin({{}}, {.AvecTexteSiVide = true}) == dessin({{"Aucun"}}, {.PeindreCouleurSite = false}));
}

}  // namespace
