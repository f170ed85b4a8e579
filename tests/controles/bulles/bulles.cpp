#include <QHelpEvent>

#include "controles/bulles/fantome.h"
#include "controles/bulles/hint_manager.h"
#include "controles/liste/sorted_string_list.h"
#include "tests/controles/sur_le_bureau.h"

namespace {

using Bulles = SurLeBureau;
using enum TypePositionPointe;

constexpr QRect kMoniteur(0, 0, 1000, 800);

TEST(PlacementDesBulles, ABalloonTouchesItsControlAndPointsAtIt) {
  const std::tuple<QRect, QPoint, QPoint, TypePositionPointe> cas[] = {
      {{100, 100, 40, 20}, {110, 150}, {110, 120}, ppTopLeft},
      {{100, 100, 40, 20}, {110, 0}, {110, 60}, ppBottomLeft},
      {{950, 100, 40, 20}, {960, 115}, {770, 115}, ppTopRight},
      {{100, 775, 40, 20}, {110, 795}, {110, 745}, ppBottomLeft},
      {{950, 780, 50, 20}, {960, 799}, {800, 760}, ppBottomRight}};
  for (const auto& [controle, demande, coin, pointe] : cas) {
    EXPECT_EQ(PositionnerBulle({demande, QSize(200, 40)}, controle, kMoniteur),
              (PlaceDeBulle{{coin, QSize(200, 40)}, pointe}))
        << demande.x() << " " << demande.y();
  }
}

TEST(PlacementDesBulles, AGhostStaysThreePixelsInsideTheMonitor) {
  const std::tuple<QPoint, bool, bool, QPoint, TypePositionPointe> cas[] = {
      {{50, 60}, false, false, {53, 63}, ppBottomLeft},
      {{-9, 900}, false, false, {3, 777}, ppBottomLeft},
      {{950, -4}, true, false, {897, 3}, ppBottomLeft},
      {{950, 60}, true, true, {850, 60}, ppBottomRight}};
  for (const auto& [point, skinne, ajuster, coin, pointe] : cas) {
    EXPECT_EQ(PositionnerFantome(point, {100, 20}, kMoniteur, skinne, ajuster),
              (PlaceDeBulle{{coin, QSize(100, 20)}, pointe}));
  }
}

TEST_F(Bulles, ATitleHintIsSizedOnItsWidestLineAndGrowsUpwards) {
  const auto hint = TFantome::CreerFantomeHint({true, {}, {64, 24}}, true);
  hint->SetCaption("Code");
  hint->PlacerFantome({200, 200}, true);
  const int bas = hint->geometry().bottom();
  hint->SetCaption("Code\r\nde l'utilisateur sur ce profil");
  EXPECT_NEAR(hint->width(), hint->fontMetrics().horizontalAdvance("de l'utilisateur sur ce profil") + 26, 1);
  EXPECT_EQ(hint->geometry().bottom(), bas);
  Capturer(*hint, "fantome_titre");

  const auto ligne = TFantome::CreerFantomeDeplacement({true, {}, {64, 26}}, true);
  Capturer(*ligne, "fantome_dehors");
  ligne->PlacerFantomeLigne({200, 200}, {5, 5}, {10, 10});
  EXPECT_EQ(ligne->GetColor(), 0x00FFFF);
  Capturer(*ligne, "fantome_ligne");
}

TEST_F(Bulles, TheManagerChoosesByObjectThenExactClassAndInputClosesTheHint) {
  THintManager manager;
  InstallerGestionBulles(manager);
  QWidget fenetre;
  TKrTStringList liste(&fenetre);
  TKrTSortedStringList derivee(&fenetre);
  Montrer(fenetre);
  const auto hintDe = [&](TKrTStringList& controle) -> const std::type_info& {
    controle.setToolTip({});
    controle.setToolTip("Publie l'emploi du temps des <classes> & des salles sur le site de l'établissement");
    QHelpEvent demande(QEvent::ToolTip, {5, 5}, controle.mapToGlobal(QPoint(5, 5)));
    QApplication::sendEvent(controle.viewport(), &demande);
    return manager.HintAffiche() ? typeid(*manager.HintAffiche()) : typeid(void);
  };
  ASSERT_EQ(hintDe(liste), typeid(TQoHintArrondiBlanc));
  Capturer(*manager.HintAffiche(), "hint_arrondi");
  ASSERT_EQ(hintDe(derivee), typeid(TQoHintBulle));
  EXPECT_LE(manager.HintAffiche()->width(), 240);
  Capturer(*manager.HintAffiche(), "hint_bulle");
  QTest::keyClick(&liste, Qt::Key_A);
  EXPECT_FALSE(manager.HintAffiche());

  manager.HintPropriete.SensibleClavier = false;
  manager.AjouterAssociationObjetHint(liste, ClasseDeHint<TQoHint>);
  EXPECT_EQ(hintDe(liste), typeid(TQoHint));
  QTest::keyClick(&liste, Qt::Key_A);
  EXPECT_TRUE(manager.HintAffiche());
  QTest::mouseClick(&fenetre, Qt::LeftButton);
  EXPECT_FALSE(manager.HintAffiche());
}

}  // namespace
