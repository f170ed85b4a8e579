#include <QClipboard>
#include <QContextMenuEvent>
#include <QHBoxLayout>
#include <QWheelEvent>

#include "controles/champs/combo.h"
#include "controles/champs/date_edit.h"
#include "controles/champs/memo.h"
#include "controles/champs/menu.h"
#include "tests/controles/sur_le_bureau.h"
#include "types/temps/dates.h"

namespace {

using Saisie = SurLeBureau;

TEST_F(Saisie, AMenuReturnsAfterItsHandlerAndSkipsTitles) {
  std::string ordre;
  TQoSkinPopupMenu menu;
  menu.OnInitBeforePopup = [&] { ordre += '('; };
  menu.OnPopupClosed = [&] { ordre += ')'; };
  menu.Ajouter("&Titre");
  menu.Ajouter("-");
  menu.Ajouter("Choix", [&] { ordre += 'c'; });
  menu.Ajouter("Caché", [] {}).setVisible(false);
  Ensuite([&] {
    QTest::keyClick(&menu, Qt::Key_Down);
    QTest::keyClick(&menu, Qt::Key_Return);
  });
  menu.Popup(10, 10);
  EXPECT_EQ(ordre, "(c)");
  EXPECT_EQ(TMenuUtilitaires::GetLastVisibleMenuIndex(menu), 2);
}

TEST_F(Saisie, TheMenuOfAFieldOffersOnlyWhatCanBeDone) {
  const auto offre = [&](QLineEdit& champ) {
    QStringList actifs;
    champ.setText("secre");
    QTest::keyClicks(&champ, "t");
    champ.setSelection(0, 2);
    Ensuite([&] {
      for (const QAction* element : QApplication::activePopupWidget()->actions()) {
        if (element->isEnabled() && !element->isSeparator()) actifs << element->text();
      }
      QApplication::activePopupWidget()->close();
    });
    QContextMenuEvent demande(QContextMenuEvent::Keyboard, {}, {});
    QApplication::sendEvent(&champ, &demande);
    return DepuisQt(actifs.join(','));
  };
  QApplication::clipboard()->setText("x");
  TQobsSkinEdit champ;
  TQobsSkinPasswordEdit motDePasse;
  EXPECT_EQ(offre(champ), "Annuler,Couper,Copier,Coller,Supprimer,Sélectionner tout");
  EXPECT_EQ(offre(motDePasse), "Coller,Supprimer,Sélectionner tout");
  champ.setReadOnly(true);
  EXPECT_EQ(offre(champ), "Copier,Sélectionner tout");
}

TEST_F(Saisie, APastedTextBecomesOneLineAndKeepsItsBlanks) {
  for (const auto& [colle, garde] :
       std::initializer_list<std::pair<const char*, const char*>>{{"Secret\r\n", "Secret"},
                                                                  {"\n\t Secret \t", " Secret "},
                                                                  {"Claire\r\nMartin\n", "Claire Martin"},
                                                                  {"\n", ""}}) {
    SCOPED_TRACE(garde);
    QApplication::clipboard()->setText(colle);
    TQobsSkinPasswordEdit champ;
    QTest::keyClick(&champ, Qt::Key_V, Qt::ControlModifier);
    EXPECT_EQ(champ.GetText(), garde);
    EXPECT_TRUE(champ.isModified());
  }
}

TEST_F(Saisie, WhatLooksAlikeIsAlikeButInAPassword) {
  // With the mark that a name from an address book begins with, a soft hyphen, and both no-break blanks.
  const char* const colle = "\u200EMar\u00ADtin\u00A0Eve\u202F\uFEFF";
  QApplication::clipboard()->setText(colle);
  TQobsSkinEdit champ;
  TQobsSkinPasswordEdit motDePasse;
  for (TQobsSkinEdit* ou : std::initializer_list<TQobsSkinEdit*>{&champ, &motDePasse}) {
    QTest::keyClick(ou, Qt::Key_V, Qt::ControlModifier);
  }
  EXPECT_EQ(champ.GetText(), "Martin Eve ");
  EXPECT_EQ(motDePasse.GetText(), colle);
}

TEST_F(Saisie, ANumberBeyondItsBoundsIsToldThenCorrected) {
  TQobsSkinNumericEdit champ;
  champ.Decimal = 1;
  champ.MaxValue = 10;
  std::string refuse;
  champ.OnAutoCorrectionMinMax = [&] { refuse = champ.GetText(); };
  Montrer(champ);
  champ.clear();
  QTest::keyClicks(&champ, "1a2.5.");
  champ.clearFocus();
  EXPECT_EQ(refuse, "12,5");
  EXPECT_EQ(champ.GetText(), "10,0");
}

TEST_F(Saisie, AComboIsFilledInSilence) {
  TQobsSkinComboBox combo;
  int changements = 0;
  combo.OnChange = [&] { ++changements; };
  for (const char* ville : {"Lyon", "Paris", "Évry"}) combo.InitAddStrComboBox(ville);
  EXPECT_EQ(combo.currentIndex(), -1);
  combo.InitIndex(1);
  EXPECT_EQ(combo.SelectItem("Par"), -1);
  EXPECT_EQ(combo.SelectItem("évry"), 2);
  combo.InitClear();
  EXPECT_EQ(changements, 1);
}

TEST_F(Saisie, TheWheelOverAComboIsThePagesAndChoosesNothing) {
  TQobsSkinComboBox combo;
  for (const char* profil : {"Annexe", "Ecole"}) combo.InitAddStrComboBox(profil);
  combo.InitIndex(0);
  const QPointF place = combo.rect().center();
  QWheelEvent cran(place, combo.mapToGlobal(place), {}, {0, -120}, Qt::NoButton, {}, Qt::NoScrollPhase, false);
  QApplication::sendEvent(&combo, &cran);
  EXPECT_EQ(combo.currentIndex(), 0);
  EXPECT_FALSE(cran.isAccepted());
}

TEST(DatesPermises, ATextIsRefusedAsSoonAsItCannotBecomeAnAllowedDay) {
  DatesPermises permises{.DateMax = EncoderDate({2012, 6, 1}), .JoursInterdits = {TbsDaysOfWeek::Sun}};
  permises.AjouterPeriodeInterdite(EncoderDate({2012, 5, 1, 14}), EncoderDate({2012, 5, 3, 8}));
  for (const char* texte :
       {"  /  /    ", "3 /  /    ", "01/1 /    ", "31/02/201 ", "29/02/2012", "04/05/2012", "01/06/2012"}) {
    EXPECT_TRUE(permises.TexteAcceptable(texte)) << texte;
  }
  for (const char* texte : {"4 /  /    ", "32/  /    ", "00/  /    ", "01/3 /    ", "01/13/    ", "29/02/2011",
                            "01/01/0000", "03/05/2012", "06/05/2012", "02/06/2012", "0a/  /    ", "1/1/1"}) {
    EXPECT_FALSE(permises.TexteAcceptable(texte)) << texte;
  }
  EXPECT_FALSE(permises.EstDateInterdite(EncoderDate({2012, 6, 1, 23})));
}

TEST_F(Saisie, ADateFieldDropsWrongKeysAndItsCalendarKeepsTheSameRules) {
  TQobsSkinDateEdit champ;
  DatesPermises permises;
  permises.AjouterJoursInterdits(std::array{EncoderDate({2012, 2, 28})});
  champ.SetDatesPermises(permises);
  int changements = 0;
  champ.OnDateChange = [&] { ++changements; };
  Montrer(champ);
  champ.setCursorPosition(0);
  QTest::keyClicks(&champ,
                   "429302201"
                   "12");
  EXPECT_EQ(champ.GetDate(), EncoderDate({2012, 2, 29}));
  champ.selectAll();
  champ.insert("28/02/2012");
  EXPECT_EQ(champ.GetDate(), EncoderDate({2012, 2, 29}));
  EXPECT_EQ(changements, 1);

  QTest::keyClick(&champ, Qt::Key_F4);
  TQobsSkinMonthCalendar& calendrier = champ.Calendrier();
  for (const int jour : {28, 27}) {
    EXPECT_TRUE(calendrier.isVisible());
    QTest::mouseClick(&calendrier, Qt::LeftButton, {}, calendrier.CaseDuJour(jour).center());
  }
  EXPECT_FALSE(calendrier.isVisible());
  EXPECT_EQ(champ.GetText(), "27/02/2012");
}

TEST_F(Saisie, ACalendarListsTheMonthsWithinItsBounds) {
  TQobsSkinMonthCalendar calendrier;
  auto& mois = *calendrier.findChild<QComboBox*>();
  calendrier.SetDate(EncoderDate({2011, 1, 31}));
  mois.setCurrentIndex(1);
  EXPECT_EQ(calendrier.GetDate(), EncoderDate({2011, 2, 28}));
  calendrier.SetDatesPermises({.DateMin = EncoderDate({2011, 3, 15})});
  EXPECT_EQ(calendrier.GetDate(), EncoderDate({2011, 3, 15}));
  EXPECT_EQ(mois.count(), 10);
  mois.setCurrentText("mai");  // begins on a Sunday
  EXPECT_EQ(calendrier.CaseDuJour(1).x(), calendrier.CaseDuJour(2).x() + 6 * calendrier.CaseDuJour(2).width());
  EXPECT_EQ(calendrier.JourSousPoint(calendrier.CaseDuJour(0).center()), 0);
  calendrier.findChild<QSpinBox*>()->stepUp();
  QTest::keyClick(&calendrier, Qt::Key_Down);
  EXPECT_EQ(calendrier.GetDate(), EncoderDate({2012, 5, 22}));
  EXPECT_EQ(mois.count(), 12);
}

TEST_F(Saisie, AMemoDrivesTheBarBesideIt) {
  QWidget page;
  auto* memo = new TQoSkinMemo;
  auto* ascenseur = new TQobsSkinScrollBar(Qt::Vertical);
  auto* rangee = new QHBoxLayout(&page);
  rangee->addWidget(memo);
  rangee->addWidget(ascenseur);
  memo->SetVScrollBar(ascenseur);
  Montrer(page);
  EXPECT_FALSE(ascenseur->isVisible());
  memo->setPlainText(QString("ligne\n").repeated(60));
  Servir();
  EXPECT_TRUE(ascenseur->isVisible());
  ascenseur->setValue(7);
  QWheelEvent cran({}, {}, {}, {0, -120}, {}, {}, Qt::NoScrollPhase, false);
  QApplication::sendEvent(memo->viewport(), &cran);
  EXPECT_EQ(memo->cursorForPosition({5, 8}).blockNumber(), 8);
  EXPECT_EQ(ascenseur->value(), 8);
  memo->moveCursor(QTextCursor::End);
  EXPECT_GT(ascenseur->value(), 8);
  EXPECT_EQ(ascenseur->value(), memo->verticalScrollBar()->value());
}

TEST_F(Saisie, AGaugeStaysWithinItsLimits) {
  TQobsSkinGauge jauge;
  const QImage vide = jauge.grab().toImage();
  jauge.InitialiserLimites(0, 0, 0);
  EXPECT_EQ(jauge.grab().toImage(), vide);
  jauge.Infinie = true;
  EXPECT_NE(jauge.grab().toImage(), vide);
  jauge.InitialiserLimites(10, 5, 7);
  EXPECT_TRUE(jauge.minimum() == 10 && jauge.maximum() == 10 && jauge.value() == 10);
  jauge.SetQoCouleur(clGreen);
  jauge.QoSkinInformations().SetQoSkinData(rouge);
  EXPECT_EQ(jauge.GetQoCouleur(), clGreen);
}

TEST_F(Saisie, ASelectedTextIsNeverDraggedAway) {
  struct Memo : TQoSkinMemo {
    mutable bool emporte = false;
    QMimeData* createMimeDataFromSelection() const override {
      emporte = true;
      return TQoSkinMemo::createMimeDataFromSelection();
    }
  } memo;
  memo.setPlainText("Une ligne de la trace");
  Montrer(memo);
  EXPECT_EQ(memo.grab().toImage().pixelColor(0, 30), memo.palette().highlight().color());  // it has the focus
  memo.selectAll();
  QTest::mousePress(memo.viewport(), Qt::LeftButton, {}, {20, 10});
  QMouseEvent mouvement(QEvent::MouseMove, QPointF(90, 60), QPointF(90, 60), Qt::NoButton, Qt::LeftButton, {});
  QApplication::sendEvent(memo.viewport(), &mouvement);
  EXPECT_FALSE(memo.emporte);
  QTest::mouseRelease(memo.viewport(), Qt::LeftButton, {}, {90, 60});
}

}  // namespace
