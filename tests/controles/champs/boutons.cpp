#include <QAccessible>
#include <QDialog>

#include "controles/champs/bouton.h"
#include "controles/champs/cases.h"
#include "controles/champs/edits.h"
#include "tests/controles/sur_le_bureau.h"

namespace {

using Boutons = SurLeBureau;

TEST_F(Boutons, GlyphAndCaptionTakeTheirPlaces) {
  using enum TbsButtonLayout;
  const struct {
    TbsButtonLayout disposition;
    int marge;
    PositionsGlypheTexte attendu;
  } cas[] = {{blGlyphLeft, -1, {{20, 22}, {39, 24}}},  {blGlyphLeft, 5, {{5, 22}, {25, 24}}},
             {blGlyphRight, -1, {{64, 22}, {20, 24}}}, {blGlyphRight, 5, {{79, 22}, {34, 24}}},
             {blGlyphTop, 5, {{42, 5}, {30, 25}}},     {blGlyphBottom, -1, {{42, 30}, {30, 14}}}};
  for (const auto& [disposition, marge, attendu] : cas) {
    EXPECT_EQ(CalculerPositionsGlypheTexte({0, 0, 100, 60}, marge, 4, disposition, {16, 16}, {41, 12}), attendu)
        << static_cast<int>(disposition) << ' ' << marge;
  }
}

TEST_F(Boutons, ALongerCaptionPushesTheNeighbourOnItsLeft) {
  QWidget rangee;
  TQobsSkinButton gauche(&rangee), milieu(&rangee), droite(&rangee);
  int x = 200;
  for (TQobsSkinButton* bouton : {&gauche, &milieu, &droite}) {
    bouton->move(x += 75, 0);
    bouton->SetGroupeAlignementIndex(1);
  }
  const std::string texte(26, 'a');
  milieu.SetCaption(texte);
  EXPECT_EQ(milieu.width(), milieu.fontMetrics().size(0, EnQt(texte)).width() + 60);
  EXPECT_EQ(droite.x(), 425);
  EXPECT_EQ(milieu.x() + milieu.width(), 425);
  EXPECT_EQ(gauche.x() + 75, milieu.x());
}

TEST_F(Boutons, GroupedButtonsClickOnThePressAndStayDown) {
  QWidget rangee;
  int clics = 0;
  TQobsSkinButton a(&rangee, "a", [&] { ++clics; }), b(&rangee, "b");
  for (TQobsSkinButton* bouton : {&a, &b}) bouton->SetGroupIndex(1);
  b.SetDown(true);
  QTest::mousePress(&a, Qt::LeftButton);
  EXPECT_TRUE(clics == 1 && a.GetDown() && !b.GetDown());
  QTest::mouseRelease(&a, Qt::LeftButton);
  QTest::mouseClick(&a, Qt::LeftButton);
  EXPECT_TRUE(clics == 1 && a.GetDown());

  a.AllowAllUp = b.AllowAllUp = true;
  QTest::mouseClick(&b, Qt::LeftButton);
  EXPECT_TRUE(a.GetDown() && b.GetDown());
  QTest::mouseClick(&a, Qt::LeftButton);
  EXPECT_TRUE(clics == 2 && !a.GetDown());
}

TEST_F(Boutons, EnterClicksTheFocusedButtonElseTheDefaultOne) {
  QDialog fenetre;
  std::string clics;
  TQobsSkinButton autre(&fenetre, "a", [&] { clics += 'a'; }), defaut(&fenetre, "d", [&] { clics += 'd'; });
  Montrer(fenetre);
  QTest::keyClick(&fenetre, Qt::Key_Return);
  defaut.setDefault(true);
  defaut.ModalResult = mrYes;
  QTest::keyClick(&autre, Qt::Key_Return);
  QTest::keyClick(&fenetre, Qt::Key_Return);
  EXPECT_EQ(clics, "ad");
  EXPECT_EQ(fenetre.result(), mrYes);
}

TEST_F(Boutons, ACheckBoxTellsOfEachChangeButNotOfItsInitialisation) {
  TQoCheckBox coche;
  std::string etats;
  coche.OnClick = [&] { etats += "-x~"[static_cast<int>(coche.GetState())]; };
  coche.AllowGrayed = true;
  QTest::mouseClick(&coche, Qt::LeftButton);
  QTest::keyClick(&coche, Qt::Key_Space);
  QTest::keyClick(&coche, Qt::Key_Return);
  coche.InitialiserEtat(TCheckBoxState::cbGrayed);
  coche.SetChecked(true);
  coche.SetChecked(true);
  coche.toggle();
  EXPECT_EQ(etats, "~x-x-");

  coche.SetCaption("");
  EXPECT_EQ(coche.size(), QSize(13, coche.fontMetrics().height() + 6));
  coche.SetHauteurCoche(20);
  coche.SetLargeurCadre(3);
  EXPECT_EQ(coche.TailleCadre(), QSize(5, 22));
  EXPECT_EQ(coche.TailleCoche(), QSize(3, 20));
}

TEST_F(Boutons, RadioButtonsExcludeEachOtherWithinTheirGroup) {
  QWidget page;
  TQoSkinRadioButton a(&page, "a"), etranger(&page, "e"), b(&page, "b");
  std::string clics;
  for (auto* bouton : {&a, &etranger, &b}) bouton->OnClick = [&, bouton] { clics += DepuisQt(bouton->text()); };
  etranger.GroupeIndex = 1;
  etranger.InitialiserChecked(true);
  Montrer(page);
  QTest::keyClick(&a, Qt::Key_Space);
  a.click();
  a.click();
  QTest::keyClick(&a, Qt::Key_Down);
  EXPECT_EQ(clics, "ab");
  EXPECT_TRUE(!a.isChecked() && b.isChecked() && etranger.isChecked() && b.hasFocus());
  EXPECT_EQ(QAccessible::queryAccessibleInterface(&a)->role(), QAccessible::RadioButton);
}

TEST_F(Boutons, TheAcceleratorLeavesTheFieldAndTheHandlerComesBeforeTheWindowEnds) {
  QDialog fenetre;
  std::string ordre;
  TQobsSkinEdit champ(&fenetre);
  TQobsSkinButton bouton(&fenetre, "&Valider", [&] { ordre += fenetre.isVisible() ? "clic" : "trop tard"; });
  TQoSkinCheckBox coche(&fenetre, "&Coche");
  coche.OnClick = [&] { ordre += "coche,"; };
  champ.OnExit = [&] { ordre += "sortie,"; };
  bouton.ModalResult = mrOk;
  Montrer(fenetre);
  QTest::keyClick(&champ, Qt::Key_C, Qt::AltModifier);
  champ.setFocus();
  bouton.SetCanFocused(false);
  QTest::keyClick(&champ, Qt::Key_V, Qt::AltModifier);
  bouton.SetCanFocused(true);
  QTest::keyClick(&champ, Qt::Key_V, Qt::AltModifier);
  EXPECT_EQ(ordre, "sortie,coche,sortie,clic");
  EXPECT_EQ(fenetre.result(), mrOk);
}

}  // namespace
