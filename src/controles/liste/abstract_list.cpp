/*
 * Sets up the grid and changes its counts, sizes, fixed bands and options. The layout lives in
 * FGeometrie: a setter writes there, then ends in Reagencer, which repaints and brings the scroll
 * bars up to date. Changing a number of fixed rows or columns also goes through
 * ReinitialiserPositions, since the current cell and the scroll origin depend on it. The event
 * handlers at the end draw the border and drop a held press or drag when focus leaves.
 */
#include "controles/liste/abstract_list.h"

#include <QFocusEvent>
#include <algorithm>
#include <climits>

#include "controles/bulles/fantome.h"
#include "controles/liste/accessibilite.h"
#include "controles/peau/curseurs.h"
#include "controles/peau/traits.h"
#include "controles/socle/frame.h"
#include "controles/socle/parente.h"

namespace {

constexpr int kEpaisseurCadre = 2;
constexpr const char* kTropDeColonnesFixes = "Le nombre de colonnes fixes doit être inférieur au nombre de colonnes";
constexpr const char* kTropDeLignesFixes = "Le nombre de lignes fixes doit être inférieur au nombre de lignes";

// Accepts 0 to maximum inclusive. The callers run it before they write to FGeometrie, so a refused
// number leaves the grid as it was.
void VerifierNombreFixe(int nombre, int maximum, const char* tropGrand) {
  if (nombre < 0) throw EInvalidListOperation("Indice de grille hors limites");
  if (nombre > maximum) throw EInvalidListOperation(tropGrand);
}

}  // namespace

TKrTCustomAbstractList::TKrTCustomAbstractList(QWidget* parent) : AvecSkin(parent) {
  ChargerCurseursPersonnalises();
  RendreLesListesAccessibles();
  setLayoutDirection(Qt::LeftToRight);
  setFocusPolicy(Qt::StrongFocus);
  setForegroundRole(QPalette::Text);
  viewport()->setMouseTracking(true);
  // Qt no longer erases the viewport before a paint event, so the painting has to cover every
  // exposed pixel.
  viewport()->setAttribute(Qt::WA_OpaquePaintEvent);
  TimerSuppression.setSingleShot(true);
  connect(&TimerSuppression, &QTimer::timeout, this, [this] { AfficherFantome(); });
  resize(TKrTCustomAbstractList::sizeHint());
  // Not by the setters: they may end in operations that only the derived class has.
  setFrameStyle(QFrame::Box | QFrame::Plain);
  setLineWidth(kEpaisseurCadre);
  FGeometrie.Retailler(contentsRect().width(), contentsRect().height());
}

TKrTCustomAbstractList::~TKrTCustomAbstractList() { LibererCurseursPersonnalises(); }

void TKrTCustomAbstractList::AdopterLeSkin() {
  using enum TListOption;
  CouleurTrait = clBtnFace;
  CouleurTraitFixe = cl3DLight;
  CreateColor = clWindow;
  CouleurFontFixe = clWindowText;
  CouleurFontCreation = clHighlight;
  CreateBitmap = TCreateBitmap::cbPlus;
  Ctl3D = false;
  SetEstQoSkinListe(true);
  // With both vertical flags gone, SetOptions also brings the gap between columns down to 0.
  SetOptions(FOptions - TListOptions{goFixedVertLine, goVertLine});
  SetDefaultRowHeight(kHauteurChamp);
}

void TKrTCustomAbstractList::SetEstQoSkinListe(bool skinnee) {
  FGeometrie.DernierTraitDehors = skinnee;
  Reagencer();
}

QWidget* TKrTCustomAbstractList::OwnerForm() const {
  if (auto* cadre = Ancetre<TQoCustomFrame>(this)) return cadre;
  // A list that is itself a window and has no frame above it has no owner form: the result is
  // null.
  return isWindow() ? nullptr : window();
}

QWidget* TKrTCustomAbstractList::GetOwnerForm(const QObject* sender) {
  const auto* liste = dynamic_cast<const TKrTCustomAbstractList*>(sender);
  return liste ? liste->OwnerForm() : nullptr;
}

int TKrTCustomAbstractList::RangDeLigne(Cardinal numero) const {
  // With 2 fixed rows, data row 1 is at rank 1 + 2 - 1 = 2. The sum is made in 64 bits because a
  // large Cardinal would overflow an int; the result is capped at INT_MAX.
  return static_cast<int>(std::min<std::int64_t>(std::int64_t{numero} + GetFixedRows() - 1, INT_MAX));
}

void TKrTCustomAbstractList::InitialiserNombreLignes(Cardinal nombreLignes, int modeAffichage, Cardinal premiereLigne) {
  // INT_MAX is the capped result, and the + 1 below would overflow on it. With 1 fixed row, 10
  // data rows give rank 10, hence 11 rows in all.
  if (RangDeLigne(nombreLignes) == INT_MAX) throw EInvalidListOperation("Grille trop grande pour l'opération");
  DefinirNombres(GetColCount(), RangDeLigne(nombreLignes) + 1);
  NombreLignesChange();
  if (premiereLigne != 0) SetTopRow(RangDeLigne(premiereLigne));
  if (modeAffichage == kMontrerSelection) AfficherLigneSelectionnee();
}

void TKrTCustomAbstractList::DefinirNombres(int colonnes, int lignes) {
  FGeometrie.Colonnes.SetNombre(colonnes);
  FGeometrie.Lignes.SetNombre(lignes);
  Reagencer();
}

void TKrTCustomAbstractList::SetColCount(int nombre) {
  // Only a negative number becomes 1; zero is kept.
  if (nombre < 0) nombre = 1;
  if (nombre == GetColCount()) return;
  AxeDeListe& colonnes = FGeometrie.Colonnes;
  // Fixed columns give way so that one other column remains: going down to 2 columns with 3 fixed
  // leaves 1 fixed. For 0 columns the lower bound turns -1 into 0.
  const int fixes = std::clamp(nombre - 1, 0, colonnes.Fixes);
  if (std::exchange(colonnes.Fixes, fixes) != fixes) ReinitialiserPositions();
  // Columns pinned on the right are all released when nothing would be left to scroll: with 1
  // fixed and 2 pinned, going down to 3 columns gives 1 + 2 >= 3.
  if (colonnes.Epingles + fixes >= nombre) colonnes.Epingles = 0;
  DefinirNombres(nombre, GetRowCount());
}

void TKrTCustomAbstractList::SetRowCount(int nombre) {
  if (nombre != GetRowCount()) DefinirNombres(GetColCount(), std::max(nombre, 1));
  // Called even when the count has not changed, so a derived class must expect repeated calls.
  NombreLignesChange();
}

void TKrTCustomAbstractList::SetFixedCols(int nombre) {
  if (nombre == GetFixedCols()) return;
  // Keeps one column that scrolls: with 5 columns and 1 pinned on the right, at most 3 can be
  // fixed.
  VerifierNombreFixe(nombre, GetColCount() - GetRightFixedCols() - 1, kTropDeColonnesFixes);
  FGeometrie.Colonnes.Fixes = nombre;
  ReinitialiserPositions();
}

void TKrTCustomAbstractList::SetRightFixedCols(int nombre) {
  if (nombre == GetRightFixedCols()) return;
  VerifierNombreFixe(nombre, GetColCount() - GetFixedCols(), kTropDeColonnesFixes);
  FGeometrie.Colonnes.Epingles = nombre;
  ReinitialiserPositions();
}

void TKrTCustomAbstractList::SetFixedRows(int nombre) {
  if (nombre == GetFixedRows()) return;
  // Unlike the columns, all the rows may be fixed; SetKrTOptions needs this for a grid that has
  // only its creation row.
  VerifierNombreFixe(nombre, GetRowCount(), kTropDeLignesFixes);
  FGeometrie.Lignes.Fixes = nombre;
  ReinitialiserPositions();
}

// Puts the current cell, the anchor and the scroll origin on the first cell that is not fixed, and
// forgets the text typed so far. It reads the fixed counts, so they must be written before the
// call. FCurrent is set directly, without asking SelectionnerCellule.
void TKrTCustomAbstractList::ReinitialiserPositions() {
  FCurrent = FAnchor = {GetFixedCols(), GetFixedRows()};
  FGeometrie.Colonnes.Premier = GetFixedCols();
  FGeometrie.Lignes.Premier = GetFixedRows();
  FChaineParseur.clear();
  Reagencer();
}

void TKrTCustomAbstractList::SetDefaultColWidth(int largeur) {
  // A width below the minimum is raised to it: 3 becomes 5 while FDefaultMinColWidth is 5.
  FGeometrie.Colonnes.SetTailleParDefaut(std::max(largeur, FDefaultMinColWidth));
  LargeursColonnesChangees();
}

void TKrTCustomAbstractList::SetDefaultMinColWidth(int largeur) {
  if (std::exchange(FDefaultMinColWidth, largeur) == largeur) return;
  FGeometrie.Colonnes.ImposerMinimum(largeur);
  LargeursColonnesChangees();
}

void TKrTCustomAbstractList::SetDefaultRowHeight(int hauteur) {
  FGeometrie.Lignes.SetTailleParDefaut(hauteur);
  HauteursLignesChangees();
}

void TKrTCustomAbstractList::SetColWidth(int col, int largeur) {
  FGeometrie.Colonnes.SetTaille(col, std::max(largeur, FDefaultMinColWidth));
  LargeursColonnesChangees();
}

void TKrTCustomAbstractList::SetRowHeight(int row, int hauteur) {
  FGeometrie.Lignes.SetTaille(row, hauteur);
  HauteursLignesChangees();
}

void TKrTCustomAbstractList::SetColonneElastique(int col) {
  FGeometrie.Colonnes.Elastique = col;
  Reagencer();
}

void TKrTCustomAbstractList::LargeursColonnesChangees() {
  Reagencer();
  Declencher(OnColWidthsChanged);
}

void TKrTCustomAbstractList::HauteursLignesChangees() {
  Reagencer();
  Declencher(OnRowHeightsChanged);
}

void TKrTCustomAbstractList::SetListLineWidth(int largeur) {
  FListLineWidth = largeur;
  // Setting the same options again copies the new line width into both axes.
  SetOptions(FOptions);
}

void TKrTCustomAbstractList::SetOptions(TListOptions options) {
  using enum TListOption;
  FOptions = options;
  // An axis has a single gap width, so one of the two flags is enough to reserve it between fixed
  // and ordinary columns alike.
  FGeometrie.Colonnes.Trait = options.Contient(goFixedVertLine) || options.Contient(goVertLine) ? FListLineWidth : 0;
  FGeometrie.Lignes.Trait = options.Contient(goFixedHorzLine) || options.Contient(goHorzLine) ? FListLineWidth : 0;
  Reagencer();
}

void TKrTCustomAbstractList::SetKrTOptions(TKrTOptions options) {
  using enum TKrTOption;
  // SansSelection wins when both options are given.
  if (options.Contient(SansSelection)) options.Enlever(AvecMultiSelec);
  // The creation row is the last fixed row, so one must exist. SetFixedRows(1) would throw on a
  // grid without rows, which is why a row is added first.
  if (options.Contient(AvecCreation) && GetFixedRows() == 0) {
    if (GetRowCount() == 0) SetRowCount(1);
    SetFixedRows(1);
  }
  FKrTOptions = options;
}

void TKrTCustomAbstractList::SetBorderStyle(TBorderStyle bordure) {
  // The line width is the only record of the style: GetBorderStyle deduces it from frameWidth.
  setLineWidth(bordure == TBorderStyle::bsSingle ? kEpaisseurCadre : 0);
  Reagencer();
}

void TKrTCustomAbstractList::SetScrollBars(TScrollStyle barres) {
  FScrollBars = barres;
  Reagencer();
}

TRect TKrTCustomAbstractList::BoxRect(int left, int top, int right, int bottom) const {
  const auto x = FGeometrie.SegmentColonnes(left, right);
  const auto y = FGeometrie.SegmentLignes(top, bottom);
  return x && y ? TRect{x->Debut, y->Debut, x->Fin, y->Fin} : TRect{};
}

TRect TKrTCustomAbstractList::CellScreenRect(int col, int row) const {
  return DepuisQt(EnQt(CellRect(col, row)).translated(viewport()->mapToGlobal(QPoint())));
}

void TKrTCustomAbstractList::Reagencer() {
  Invalidate();
  ActualiserDefilement();
}

void TKrTCustomAbstractList::Invalidate() {
  DetruireFantome();
  viewport()->update();
}

// A row that does not show costs nothing. The line width is added to the height so that the line
// under the row is repainted too.
void TKrTCustomAbstractList::InvalidateRow(int row) {
  if (const auto y = FGeometrie.SegmentLignes(row, row)) {
    viewport()->update(0, y->Debut, FGeometrie.Largeur, y->Fin - y->Debut + FListLineWidth);
  }
}

void TKrTCustomAbstractList::InvalidateCol(int col) {
  if (const auto x = FGeometrie.SegmentColonnes(col, col)) {
    viewport()->update(x->Debut, 0, x->Fin - x->Debut + FListLineWidth, FGeometrie.Hauteur);
  }
}

void TKrTCustomAbstractList::DesactiverHint(bool restaurer) {
  // A stored hint means that it is suspended. Without this test, a second suspension would save
  // the empty tooltip over the real one.
  if (restaurer != FHintSuspendu.has_value()) return;
  if (restaurer) return setToolTip(*std::exchange(FHintSuspendu, std::nullopt));
  FHintSuspendu = toolTip();
  setToolTip({});
}

// Takes over the paint event of the widget itself, which covers the border; the cells are painted
// through the viewport's events. The frame width does not depend on focus, so the cells stay in
// place when the border changes.
bool TKrTCustomAbstractList::event(QEvent* evenement) {
  if (evenement->type() != QEvent::Paint) return AvecSkin::event(evenement);
  if (frameWidth() == 0) return true;
  QPainter peintre(this);
  const QColor contour = palette().color(hasFocus() ? QPalette::Highlight : QPalette::Mid);
  DessinerBoite(peintre, rect(), EnQt(Color, palette()), contour, hasFocus() ? kEpaisseurCadre : 1);
  return true;
}

bool TKrTCustomAbstractList::viewportEvent(QEvent* evenement) {
  if (evenement->type() == QEvent::Enter) Declencher(OnMouseEnter);
  if (evenement->type() == QEvent::Leave) {
    if (!FantomeEst(RoleFantome::Glisser)) DetruireFantome();  // rows are dropped outside
    Declencher(OnMouseLeave);
  }
  return AvecSkin::viewportEvent(evenement);
}

void TKrTCustomAbstractList::focusInEvent(QFocusEvent*) {
  // Repaints the border, whose colour depends on focus; the viewport has its own update.
  update();
  Declencher(OnEnter);
}

void TKrTCustomAbstractList::focusOutEvent(QFocusEvent*) {
  // The release of a button that is held now may go to another window.
  FAppui.reset();
  // Forgets the sizing or moving under way, so that later pointer moves do not continue it.
  FGeste = {};
  Invalidate();
  update();
  Declencher(OnExit);
}

bool TKrTCustomAbstractList::focusNextPrevChild(bool suivant) {
  // Returning false makes Qt pass the Tab key on to keyPressEvent instead of moving the focus.
  return !(hasFocus() && FOptions.Contient(TListOption::goTabs)) && AvecSkin::focusNextPrevChild(suivant);
}
