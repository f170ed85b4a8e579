/*
 * Checks the list below the level of gestures: the geometry that maps points to cells, the limits
 * on counts and sizes, scrolling, painting, columns, titles and accessibility. The first tests use
 * a GeometrieListe alone, without a window; the later ones mostly use the fixture's list, whose
 * first data row has rank 2 below two title rows. NumeroDeLigne and RangDeLigne convert between
 * row numbers and ranks. Painting is observed through callbacks that write a trace, or by grabbing
 * pixels of the view. Two last tests cover the colour conversion and a panel.
 */
#include <QAccessible>
#include <QScrollBar>

#include "controles/boites/message_skinne.h"
#include "controles/liste/panel.h"
#include "controles/liste/texte_cellule.h"
#include "moteur/tables/xi.h"
#include "plateforme/valeur_provisoire.h"
#include "tests/controles/liste/avec_une_liste.h"
#include "types/graphisme/contraste.h"

namespace {

using Grille = AvecUneListe;

// Columns of 64 + 1: one fixed, one pinned, scrolled to the third. Rows of 24 + 1: one fixed, scrolled to row 40.
GeometrieListe GeometrieDefilee() {
  GeometrieListe geometrie;
  geometrie.Colonnes.SetNombre(10);
  geometrie.Lignes.SetNombre(1'000'000);
  geometrie.Colonnes.Epingles = 1;
  geometrie.Colonnes.Premier = 3;
  geometrie.Lignes.Premier = 40;
  // In 300 by 110 pixels the fixed column takes 0 to 64, columns 3, 4 and 5 start at 65, 130 and
  // 195, and the pinned column 9 covers 235 to 299, cutting column 5. Rows 40 to 43 start at 25,
  // 50, 75 and 100, the last one cut at 110.
  geometrie.Retailler(300, 110);
  return geometrie;
}

TEST(GeometrieListe, PointsAndCellsAgreeInEachBand) {
  const GeometrieListe geometrie = GeometrieDefilee();
  // The separating line belongs to the cell before it: (64, 24) is still cell 0,0 and (65, 25)
  // opens cell 3,40. Points outside the list give -1,-1.
  const std::tuple<int, int, TListCoord> points[] = {{0, 0, {0, 0}},      {64, 24, {0, 0}},   {65, 25, {3, 40}},
                                                     {234, 109, {5, 43}}, {235, 50, {9, 41}}, {301, 50, {-1, -1}},
                                                     {9, -1, {-1, -1}}};
  for (const auto& [x, y, cellule] : points) EXPECT_EQ(geometrie.CalcCoordFromPoint(x, y), cellule) << x << " " << y;
  // A segment holds the visible part without its last line. Columns 2 to 4 give 65 to 194 because
  // 2 is scrolled away; a range entirely out of view, or written backwards, gives nothing.
  const std::tuple<int, int, std::optional<Segment>> colonnes[] = {
      {0, 0, {{0, 64}}}, {1, 2, {}},           {2, 4, {{65, 194}}}, {5, 5, {{195, 235}}},
      {6, 8, {}},        {9, 9, {{235, 299}}}, {4, 3, {}}};
  for (const auto& [de, a, segment] : colonnes) EXPECT_EQ(geometrie.SegmentColonnes(de, a), segment) << de << " " << a;
  EXPECT_EQ(geometrie.CalcDrawInfo().LastFullVisibleCol, 4);
  EXPECT_EQ(geometrie.CalcDrawInfo().LastFullVisibleRow, 42);
  // The scrolling band is 170 pixels wide and holds two whole columns, 7 and 8, since 9 is pinned;
  // the 85 pixels below the title hold three rows, hence 999,997.
  EXPECT_EQ(geometrie.HautGaucheMaximal(), (TListCoord{7, 999'997}));
}

TEST(GeometrieListe, ABorderIsTakenWithinSevenPixelsOfTheTitles) {
  const GeometrieListe geometrie = GeometrieDefilee();
  // The line of column 3 is at x 129, so 126 to 132 take it and 125 and 133 don't. At y 30 the
  // point is below the titles. Column 5 is cut by the pinned one, and can still be taken at that
  // cut.
  for (const auto& [x, y, col] :
       {std::array{125, 5, -1}, {126, 5, 3}, {132, 5, 3}, {133, 5, -1}, {129, 30, -1}, {233, 5, 5}}) {
    const auto zone = geometrie.CalcZoneRedimensionnement(x, y);
    EXPECT_EQ(zone ? zone->Rang : -1, col) << x;
  }
}

TEST_F(Grille, CountsAndSizesStayCoherent) {
  TKrTDrawAbstractList nue;
  EXPECT_THROW(nue.SetFixedCols(5), EInvalidListOperation);
  EXPECT_THROW(nue.SetFixedRows(6), EInvalidListOperation);
  EXPECT_THROW(nue.SetColWidth(5, 10), EInvalidListOperation);
  EXPECT_THROW(nue.SetRow(5), EInvalidListOperation);
  EXPECT_THROW(nue.InitialiserNombreLignes(0xFFFFFFFF), EInvalidListOperation);
  nue.SetDefaultColWidth(3);
  // A default width of 3 is raised to 5.
  EXPECT_EQ(nue.GetColWidth(2), 5);
  nue.SetColWidth(1, 30);
  nue.SetDefaultMinColWidth(20);
  // Raising the minimum lifts the column of 5 to 20 and leaves the one of 30 alone.
  EXPECT_EQ(std::pair(nue.GetColWidth(1), nue.GetColWidth(2)), std::pair(30, 20));
  nue.SetRowHeight(2, 40);
  EXPECT_THROW(nue.SetRowCount(200'000'000), EInvalidListOperation);
  // A refused count must leave the former one in place.
  EXPECT_EQ(nue.GetRowCount(), 5);
  nue.SetFixedRows(0);
  nue.SetKrTOptions({AvecMultiSelec, SansSelection, AvecCreation});
  // SansSelection drives out AvecMultiSelec, while AvecCreation stays.
  EXPECT_EQ(nue.GetKrTOptions(), (TKrTOptions{SansSelection, AvecCreation}));
  EXPECT_EQ(nue.GetFixedRows(), 1);
  nue.SetColCount(0);
  EXPECT_EQ(nue.GetFixedCols(), 0);
  nue.InitialiserNombreLignes(0);
  Montrer(nue);
  // With no column and no row there is nowhere to go; the key must simply be survived.
  QTest::keyClick(&nue, Qt::Key_End);
  EXPECT_EQ(nue.ScrollState(), TScrollStyle::ssNone);
  nue.SetColCount(-3);
  EXPECT_EQ(nue.GetColCount(), 1);
}

TEST_F(Grille, EachOfAMillionRowsCanBeReached) {
  liste.InitialiserNombreLignes(1'000'000);
  liste.verticalScrollBar()->setValue(765'432);
  // One step of the bar is one row, and value 0 stands for row 1.
  EXPECT_EQ(liste.NumeroDeLigne(liste.GetTopRow()), 765'433u);
  // Here a position runs from 0 to 32767 whatever the number of rows: 16384 is the middle, near
  // row 500,000, and 32767 puts the last row at the bottom.
  liste.ModifyScrollBar(Qt::Vertical, TScrollCode::scPosition, 16384);
  EXPECT_NEAR(liste.GetTopRow(), 500'000, 30);
  liste.ModifyScrollBar(Qt::Vertical, TScrollCode::scPosition, 32767);
  EXPECT_EQ(liste.GetTopRow() + liste.VisibleRowCount(), liste.GetRowCount());
  EXPECT_EQ(liste.verticalScrollBar()->value(), liste.verticalScrollBar()->maximum());
  EXPECT_EQ(Vue()->size(), QSize(liste.Geometrie().Largeur, liste.Geometrie().Hauteur));

  liste.AjouterSelection(50);
  liste.InitialiserNombreLignes(60, TKrTStringList::kMontrerSelection, 1);
  // The list scrolls until the selected row 50 is the last one wholly visible.
  EXPECT_EQ(liste.Geometrie().CalcDrawInfo().LastFullVisibleRow, liste.RangDeLigne(50));
  liste.InitialiserNombreLignes(3);
  // Three rows fit in the view, so the top returns to the first data rank and the bars go.
  EXPECT_EQ(std::pair(liste.GetTopRow(), liste.ScrollState()), std::pair(2, TScrollStyle::ssNone));
}

TEST_F(Grille, ASingleColumnScrollsByPixels) {
  // Column 3 goes first because removing a column renumbers those after it.
  liste.SupprimerColonne(3);
  liste.SupprimerColonne(2);
  liste.SetLargeurColonneNumero(1, 1000);
  int decalage = 0;
  liste.OnColOffSetChange = [&](int nouveau) { decalage = nouveau; };
  liste.ModifyScrollBar(Qt::Horizontal, TScrollCode::scLineDown);
  EXPECT_EQ(decalage, liste.fontMetrics().horizontalAdvance('0'));
  liste.ModifyScrollBar(Qt::Horizontal, TScrollCode::scBottom);
  EXPECT_EQ(decalage, 1000 - Vue()->width());
  liste.SetLargeurColonneNumero(1, 100);
  // At 100 pixels the column fits again, so the offset must fall back to 0.
  EXPECT_EQ(decalage, 0);
}

TEST_F(Grille, TheOwnersCursorWalksEachAreaAndIsRestoredAfterAFailure) {
  std::string trace;
  liste.SurSauverPointeurs = [&] { trace += "["; };
  liste.SurAccederAuPremier = [&](TListCoord c) { trace += fmt::format("{}:{}", c.X, c.Y); };
  liste.SurAvancer = [&](TListCoord c) { trace += fmt::format(" {}", c.Y); };
  liste.SurRestaurerPointeurs = [&] { trace += "]"; };
  liste.InitialiserNombreLignes(3);
  liste.SetFixedCols(1);
  liste.SetRightFixedCols(1);
  Vue()->grab(EnQt(liste.CellRect(1, 3)));
  // Each bracket is one area, walked from its first column: left fixed, scrolling, right fixed.
  // The walk starts at rank 2, below the titles, and covers the rows of each area although a
  // single cell was grabbed.
  EXPECT_EQ(std::exchange(trace, ""), "[0:2 3 4][1:2 3 4][2:2 3 4]");

  liste.OnDrawCell = [](int, int row, TRect&, TListKrTDrawState) {
    if (row == 3) throw std::runtime_error("dessin");
  };
  EXPECT_THROW(liste.TexteCellule(1, 3), std::runtime_error);
  // TexteCellule gets its text by drawing the cell, so the error passes through it; the closing
  // bracket shows that the owner's cursor was put back first.
  EXPECT_EQ(std::exchange(trace, ""), "[1:3]");
  liste.OnDrawCell = [](int, int row, TRect&, TListKrTDrawState) {
    // This exception, unlike the other, is absorbed while painting, and the walk goes on to row 4
    // and to the next areas.
    if (row == 3) throw EExceptionArticleInexistant(nullptr, 2);
  };
  Vue()->grab();
  EXPECT_EQ(trace, "[0:2 3 4][1:2 3 4][2:2 3 4]");
}

TEST_F(Grille, SelectedRowsAndTheOutsideHaveTheirColours) {
  liste.CouleurHorsListe = clBlue;
  liste.InitialiserNombreLignes(2);
  liste.AjouterSelection(2);
  const auto couleurEn = [&](int x, int y) { return DepuisQt(Vue()->grab({x, y, 1, 1}).toImage().pixelColor(0, 0)); };
  EXPECT_EQ(couleurEn(1, SurLigne(1).y()), clWhite);
  EXPECT_EQ(couleurEn(1, SurLigne(2).y()), rouge->GetSkinJeuxCouleurs().CouleurFoncee);
  EXPECT_EQ(couleurEn(300, SurLigne(2).y()), clBlue);
  EXPECT_EQ(couleurEn(1, 200), clBlue);
  // The last column now reaches the right edge of the view. The outside colour at x 300 had to be
  // checked before this.
  liste.SetColonneElastique(1);
  EXPECT_EQ(liste.CellRect(2, 3).Right, Vue()->width());
  TColor encre = clBlack;
  liste.OnDrawCell = [&](int, int, TRect&, TListKrTDrawState) { encre = liste.Canvas().Font.Color; };
  SetFont(liste, {.Color = clGreen});
  liste.TexteCellule(0, 2);
  EXPECT_EQ(encre, clGreen);
  liste.SetKrTOptions({SansSelection});
  // x 300 now lies inside a column, and without selection row 2 loses its dark colour.
  EXPECT_EQ(couleurEn(300, SurLigne(2).y()), clWhite);
}

TEST_F(Grille, ColumnsAreFoundByNameNumberAndPlace) {
  EXPECT_EQ(liste.NomColonneALaPosition(70), "B");
  // A position beyond the last column gives the last column.
  EXPECT_EQ(liste.NomColonneALaPosition(900), "C");
  EXPECT_EQ(liste.PositionColParNom("C"), 143);
  EXPECT_EQ(liste.LargeurColonneParNom("?"), 60);
  // Static, because a lambda turned into a plain function pointer can't capture a local.
  static std::string message;
  const ValeurProvisoire boite(
      ProcAfficherMessageSkinne, +[](const MessageSkinne& m) { return message = m.Texte, mrNone; });
  // The duplicate name is reported, yet the column is still added as number 4.
  EXPECT_EQ(liste.DefinirColonne({.Nom = "A"}), 4);
  EXPECT_EQ(message, "ATTENTION : la colonne nommée 'A' existe déjà ");
  EXPECT_FALSE(liste.SupprimerColonne(5));
  EXPECT_TRUE(liste.SupprimerColonne(1));
  EXPECT_EQ(liste.NumeroColonneParNom("C"), 2);
  EXPECT_EQ(std::pair(liste.GetColCount(), liste.GetColWidth(0)), std::pair(3, 80));
}

TEST_F(Grille, TitlesSpanTheirGroupOrAllTheTitleRows) {
  liste.SetFixedRows(3);
  liste.AjouterColonneDansGroupeColonnes("A", 5, 0);
  liste.AjouterColonneDansGroupeColonnes("B", 5, 0);
  const auto titre = [&](int col, int row) {
    TRect rect = liste.CellRect(col, row);
    // Must run before the pair is built, since it changes rect in place.
    const Cardinal groupe = liste.CalcRectPeintureTitre(liste.NomColonneAffichee(col + 1), col + 1, rect, row);
    return std::pair(groupe, rect);
  };
  // A and B share group 5, so both titles give the same box over columns 0 and 1 in row 0, and
  // their own cells in row 1. C has no group and spans rows 0 and 1.
  EXPECT_EQ(titre(0, 0), std::pair(5u, liste.BoxRect(0, 0, 1, 0)));
  EXPECT_EQ(titre(1, 0), titre(0, 0));
  EXPECT_EQ(titre(1, 1), std::pair(0u, liste.CellRect(1, 1)));
  EXPECT_EQ(titre(2, 1), std::pair(0u, liste.BoxRect(2, 0, 2, 1)));
}

TEST_F(Grille, AScreenReaderFindsATableWithTheDrawnTexts) {
  QAccessibleTableInterface* table = QAccessible::queryAccessibleInterface(&liste)->tableInterface();
  ASSERT_TRUE(table);
  EXPECT_EQ(table->columnDescription(1), "B");
  // The table counts title rows too: its row 91 is row number 90, and its row 4 is number 3.
  EXPECT_EQ(table->cellAt(91, 2)->text(QAccessible::Name), "C90");
  EXPECT_TRUE(table->selectRow(4));
  EXPECT_EQ(Choisies(), "3");
}

TEST_F(Grille, ACentredTextThatIsTooWideShowsItsBeginning) {
  const auto dessin = [](const TRect& rect, int format) {
    QImage image(40, 20, QImage::Format_RGB32);
    image.fill(Qt::white);
    TCanvas canvas(image);
    DessinerTexteDansRect(canvas, rect, "Recherche & développement", format);
    // Painting has to end before the image is handed back.
    canvas.end();
    return image;
  };
  // The text falls back to left alignment with a margin of 3 pixels on each side, from 3 to 37.
  EXPECT_EQ(dessin({0, 0, 40, 20}, Qt::AlignHCenter), dessin({3, 0, 37, 20}, Qt::AlignLeft));
}

TEST(CouleursDesCellules, HueLuminanceAndSaturationGoUpTo240) {
  // Colours are written blue first. For 0xC080E0, red 224, green 128 and blue 192 give hue 320
  // degrees, or 213 of 240, luminance 352/510, or 166, and saturation 96/158, or 146.
  const std::pair<TColor, CouleurHLS> cas[] = {
      {clGray, {160, 120, 0}}, {clNavy, {160, 60, 240}}, {0x00FFFF, {40, 120, 240}}, {0xC080E0, {213, 166, 146}}};
  for (const auto& [couleur, hls] : cas) EXPECT_EQ(RGBVersHLS(couleur), hls) << couleur;
}

TEST_F(Grille, APanelKeepsItsChildrenInsideItsBevelsAndPassesItsStateOn) {
  TKrTPanel panel;
  auto* enfant = new TKrTPanel;
  (new QVBoxLayout(&panel))->addWidget(enfant);
  // The layout's own margins are removed so that the child's place depends on the panel's borders
  // alone: 8 pixels a side, leaving 84 by 64 of 100 by 80.
  panel.layout()->setContentsMargins({});
  panel.SetBord(
      {.BorderStyle = TBorderStyle::bsSingle, .BorderWidth = 3, .BevelInner = TBevelCut::bvLowered, .BevelWidth = 2});
  std::string trace;
  panel.OnPreResize = [&] { trace += "<"; };
  panel.OnPostResize = [&] { trace += ">"; };
  Montrer(panel);
  panel.resize(100, 80);
  Servir();
  EXPECT_EQ(trace, "<>");
  EXPECT_EQ(enfant->geometry(), QRect(8, 8, 84, 64));
  // Qt would keep a child disabled that was disabled by itself; here enabling the panel enables it
  // as well.
  enfant->setEnabled(false);
  panel.setEnabled(false);
  panel.setEnabled(true);
  EXPECT_TRUE(enfant->isEnabled());
  panel.SetParam({3, 4});
  EXPECT_EQ(enfant->GetParam(), QSize(3, 4));
}

}  // namespace
