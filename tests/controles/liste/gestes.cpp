/*
 * Sends mouse, key, wheel and context menu events to the fixture's list and checks what they do to
 * the selection, the scrolling and the columns. Mouse events go to the inner view returned by
 * Vue(), keys to the list itself. Each test plugs callbacks into the list, plays a sequence of
 * gestures, then compares the selection or a trace string written by the callbacks. The steps of a
 * test build on each other, since the selection left by one gesture is the starting point of the
 * next.
 */
#include "controles/bulles/fantome.h"
#include "controles/champs/menu.h"
#include "tests/controles/liste/avec_une_liste.h"

namespace {

using Gestes = AvecUneListe;

TEST_F(Gestes, ClicksSelectExtendAndToggle) {
  liste.SurRequeteSelection = [&](TListCoord cellule) { return liste.NumeroDeLigne(cellule.Y) != 7; };
  // Shift extends from the row clicked last and replaces the rest: after 5, Shift on 4 gives "4 5"
  // and drops 3, then Shift on 9 runs from 4 to 9 and leaves out 7, which the callback refuses.
  // With no earlier click Shift selects nothing, and a plain click on the refused row 7 leaves the
  // selection as it was.
  const std::tuple<Cardinal, Qt::KeyboardModifiers, std::string> clics[] = {{4, Qt::ShiftModifier, ""},
                                                                            {3, {}, "3"},
                                                                            {5, Qt::ControlModifier, "3 5"},
                                                                            {4, Qt::ShiftModifier, "4 5"},
                                                                            {9, Qt::ShiftModifier, "4 5 6 8 9"},
                                                                            {5, Qt::ControlModifier, "4 6 8 9"},
                                                                            {7, {}, "4 6 8 9"},
                                                                            {1, {}, "1"}};
  for (const auto& [ligne, touches, attendues] : clics) {
    Cliquer(SurLigne(ligne), touches);
    EXPECT_EQ(Choisies(), attendues) << ligne;
  }
  // Without options a single row can be selected: Ctrl on 2 replaces 1 instead of joining it, and
  // a second Ctrl click empties the selection.
  liste.SetKrTOptions({});
  Cliquer(SurLigne(2), Qt::ControlModifier);
  EXPECT_EQ(Choisies(), "2");
  Cliquer(SurLigne(2), Qt::ControlModifier);
  EXPECT_EQ(Choisies(), "");
}

TEST_F(Gestes, KeysMoveTheSelectionAndKeepItInView) {
  const int page = liste.VisibleRowCount();
  // Starting with no selection, Down takes row 1. At both ends of the 100 rows the key is
  // absorbed: Down stays on 100 and Up stays on 1.
  const std::pair<Qt::Key, int> touches[] = {{Qt::Key_Down, 1},  {Qt::Key_Down, 2},   {Qt::Key_PageDown, 2 + page},
                                             {Qt::Key_End, 100}, {Qt::Key_Down, 100}, {Qt::Key_PageUp, 100 - page},
                                             {Qt::Key_Home, 1},  {Qt::Key_Up, 1}};
  for (const auto& [touche, ligne] : touches) {
    QTest::keyClick(&liste, touche);
    EXPECT_EQ(Choisies(), std::to_string(ligne));
    // A row cut by the edge of the view would have a smaller visible height, so equality means
    // that it is shown whole.
    EXPECT_EQ(liste.CellRect(0, liste.RangDeLigne(ligne)).Height(), liste.GetDefaultRowHeight());
  }
}

TEST_F(Gestes, TypingLooksForARow) {
  std::string demandes;
  liste.SurParseur = [&](const std::string& frappe) {
    demandes += frappe + ",";
    return frappe == "du" ? 60 : -1;
  };
  // The dash never reaches the callback. "dux" finds nothing and keeps row 60; Backspace then asks
  // for "du" again.
  QTest::keyClicks(&liste, "d-ux");
  QTest::keyClick(&liste, Qt::Key_Backspace);
  EXPECT_EQ(Choisies(), "60");
  // An arrow key ends the current text, so the next letter is looked up as "a" and not as "dua".
  QTest::keyClick(&liste, Qt::Key_Up);
  QTest::keyClicks(&liste, "a");
  EXPECT_EQ(demandes, "d,du,dux,du,a,");
}

TEST_F(Gestes, AnotherTextBeginsAfterASecondWithoutTyping) {
  std::string demandes;
  liste.SurParseur = [&](const std::string& frappe) { return demandes += frappe + ",", -1; };
  // The gap is measured between event timestamps: 1000 ms still continues the text, 1001 ms starts
  // a new one.
  for (const std::uint64_t instant : {5000, 6000, 7001}) {  // however fast they are handled
    QKeyEvent touche(QEvent::KeyPress, Qt::Key_A, {}, "a");
    touche.setTimestamp(instant);
    QApplication::sendEvent(&liste, &touche);
  }
  EXPECT_EQ(demandes, "a,aa,a,");
}

TEST_F(Gestes, TheWheelAddsUpToANotch) {
  for (int i = 0; i < 7; ++i) {
    // Seven turns of -40 make -280, which is two notches of 120 with 40 left over, so the top goes
    // from row 1 to row 3.
    QWheelEvent molette(SurLigne(3), {}, {}, {0, -40}, {}, {}, Qt::NoScrollPhase, false);
    QApplication::sendEvent(Vue(), &molette);
  }
  EXPECT_EQ(liste.NumeroDeLigne(liste.GetTopRow()), 3u);
}

TEST_F(Gestes, ARowIsDeletedOnlyWhenDroppedOutsideOrByTheKey) {
  std::string supprimees;
  liste.SurSuppression = [&] { supprimees += Choisies() + (liste.SuppressionClavier() ? "k," : ","); };
  liste.SurAccederInfoFantome = [&](int col, int row) { return liste.TexteCellule(col, row); };
  // Neither Delete without a selection nor a drop inside the list may call SurSuppression.
  QTest::keyClick(&liste, Qt::Key_Delete);
  Glisser(SurLigne(1), SurLigne(4));

  Appuyer(SurLigne(2));
  // Five pixels are still a click; the sixth starts the drag and creates the ghost.
  Tirer(SurLigne(2) + QPoint(5, 0));
  EXPECT_FALSE(liste.Fantome());
  Tirer(SurLigne(2) + QPoint(6, 0));
  ASSERT_TRUE(liste.Fantome());
  EXPECT_EQ(std::pair(liste.Fantome()->GetCaption(), liste.Fantome()->GetColor()),
            std::pair(std::string("A2"), clNavy));
  // Leaving the view while the button is held must not end the drag: the next move still finds the
  // ghost and turns it red.
  QEvent sortie(QEvent::Leave);
  QApplication::sendEvent(Vue(), &sortie);
  Tirer({-30, 5});
  EXPECT_EQ(liste.Fantome()->GetColor(), clRed);
  Relacher({-30, 5});
  EXPECT_FALSE(liste.Fantome());
  EXPECT_TRUE(liste.ModeState().EstVide());

  Appuyer(SurLigne(3));
  Tirer({-30, 5});
  liste.InitialiserNombreLignes(99);  // the third row may be somebody else now
  Relacher({-30, 5});
  // The drop was dropped from the trace because the rows were counted again during the drag, but
  // row 3 is still selected and the key can delete it.
  QTest::keyClick(&liste, Qt::Key_Delete);
  liste.SurRequeteSuppression = [](TListCoord) { return false; };
  Glisser(SurLigne(4), {-30, 5});
  EXPECT_EQ(supprimees, "2,3k,");
}

TEST_F(Gestes, AHeldButtonWithCtrlAndAltMovesARow) {
  QPoint depot;
  liste.SurDeplacement = [&](const QMouseEvent& relache) { depot = relache.pos(); };
  Appuyer(SurLigne(2), Qt::ControlModifier | Qt::AltModifier);
  // No move is sent here: the ghost comes from holding the button, so the loop must run until it
  // appears.
  ASSERT_TRUE(boucle.AttendreUtilisateur([&] { return liste.Fantome() != nullptr; }));
  Relacher(SurLigne(5));
  EXPECT_EQ(depot, SurLigne(5));
}

TEST_F(Gestes, TitlesResizeMoveAndSortTheirColumns) {
  liste.SetOptions(liste.GetOptions() | TListOptions{TListOption::goColSizing, TListOption::goColMoving});
  std::string trace;
  liste.SurTailleColonneChangee = [&](int numero) {
    trace += fmt::format("{}={} ", numero, liste.LargeurColonneNumero(numero));
  };
  liste.SurTri = [&](const auto& tri) { trace += tri.Colonne + (tri.Croissant ? "+ " : "- "); };
  Glisser(Centre(2, 0), Centre(0, 0));
  EXPECT_EQ(liste.TexteCellule(0, 2) + liste.TexteCellule(1, 2) + liste.TexteCellule(2, 2), "C1A1B1");
  // Pulling the border by 40 pixels brings column number 1 to 100. Neither this drag nor the one
  // before it counts as a click that sorts.
  Glisser({101, 5}, {141, 5});
  Cliquer(Centre(1, 0));
  Cliquer(Centre(1, 0));
  // F6 carries on from "A-": it sorts the next column upwards, then downwards, then moves on,
  // hence B+, B-, C+.
  for (int i = 0; i < 3; ++i) QTest::keyClick(&liste, Qt::Key_F6);
  EXPECT_EQ(trace, "1=100 A+ A- B+ B- C+ ");
}

TEST_F(Gestes, ARightClickShowsTheHintOfATitleOrTheMenuOfASelectedRow) {
  liste.ShowKrTHint = true;
  liste.setToolTip("Utilisateurs");
  liste.DefinirHintColonne(2, " Le code ");
  QTest::mousePress(Vue(), Qt::RightButton, {}, Centre(1, 0));
  ASSERT_TRUE(liste.Fantome());
  EXPECT_EQ(liste.Fantome()->GetCaption(), "Le code");
  // The ordinary tooltip is emptied while the hint is held, so that both don't show together, and
  // put back on release.
  EXPECT_EQ(liste.toolTip(), "");
  QTest::mouseRelease(Vue(), Qt::RightButton, {}, Centre(1, 0));
  EXPECT_EQ(liste.toolTip(), "Utilisateurs");
  QTest::mousePress(Vue(), Qt::RightButton, {}, Centre(1, 1));
  EXPECT_FALSE(liste.Fantome());

  TQoSkinPopupMenu menu(&liste);
  int ouvertures = 0;
  menu.OnInitBeforePopup = [&] { ++ouvertures; };
  liste.PopupMenu = &menu;
  liste.AjouterSelection(2);
  // Row 1 isn't selected and opens nothing; row 2 is, so the count goes from 0 to 1.
  for (const Cardinal ligne : {1, 2}) {
    QContextMenuEvent demande(QContextMenuEvent::Mouse, SurLigne(ligne), {});
    QApplication::sendEvent(Vue(), &demande);
    EXPECT_EQ(ouvertures, static_cast<int>(ligne) - 1);
  }
}

TEST_F(Gestes, ADragNeverDeletesAnotherRowThanItsOwn) {
  liste.SurSuppression = [&] { ADD_FAILURE() << Choisies(); };
  Appuyer(SurLigne(2));
  Tirer({-30, 5});
  // The selection moves to row 3 in mid-drag, so releasing row 2 outside must delete neither.
  QTest::keyClick(&liste, Qt::Key_Down);
  Relacher({-30, 5});
  // Row 5 can't be selected, so dragging it out must not delete row 3, which still is.
  liste.SurRequeteSelection = [](TListCoord) { return false; };
  Glisser(SurLigne(5), {-30, 5});
  EXPECT_EQ(Choisies(), "3");
}

}  // namespace
