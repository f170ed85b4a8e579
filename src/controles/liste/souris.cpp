/*
 * Turns mouse events into selection, editing, resizing and moving of columns or rows, and title
 * clicks. A left press records where it fell in FAppui and, on a border or a movable fixed cell,
 * opens a gesture in FGeste. Moves then update the gesture's target or the dragged ghost, while
 * the grid itself stays as it was. The left release empties both fields, applies the gesture and
 * last decides whether a title was clicked. A press that meets an entry under way is dropped
 * before it touches any of this.
 */
#include <QContextMenuEvent>
#include <QMouseEvent>
#include <algorithm>

#include "controles/champs/menu.h"
#include "controles/liste/abstract_list.h"
#include "controles/liste/saisie.h"
#include "controles/peau/curseurs.h"

namespace {

constexpr int kDelaiDeplacement = 10;  // milliseconds of a held button before the ghost comes
constexpr int kDelaiSuppression = 400;
constexpr int kSeuilDeGlissement = 5;

// The larger of the two distances counts, and it must exceed the threshold: a move of (5, 3) is
// still a click, (6, 0) is a drag.
bool AGlisse(QPoint ecart) { return std::max(std::abs(ecart.x()), std::abs(ecart.y())) > kSeuilDeGlissement; }

}  // namespace

void TKrTCustomAbstractList::MouseDown(const QMouseEvent& evenement, bool doubleClic) {
  // The second half of a double click goes the way of the first: the rows may have moved since.
  FAppuiPerdu = TerminerSaisieEnCours(false) || EnEdition() || (doubleClic && FAppuiPerdu);
  // Nothing is recorded for a lost press, so the release that follows finds no FAppui and cannot
  // click a title.
  if (FAppuiPerdu) return;
  const bool gauche = evenement.button() == Qt::LeftButton;
  if (gauche && FantomeEst(RoleFantome::Titre)) return;
  FChaineParseur.clear();
  FPointeur = evenement.position().toPoint();
  setFocus(Qt::MouseFocusReason);
  if (evenement.button() == Qt::RightButton && ShowKrTHint && !FAppui) {
    MontrerHintDuTitre(MouseCoord(FPointeur.x(), FPointeur.y()));
  }
  if (gauche) AppuyerAGauche(evenement, doubleClic);
  Declencher(OnMouseDown, evenement);
}

// The order of the tests matters: a border lies over cells, so it wins over them, and an editing
// double click must return before the press is taken as a selection.
void TKrTCustomAbstractList::AppuyerAGauche(const QMouseEvent& evenement, bool doubleClic) {
  const TListCoord cellule = MouseCoord(FPointeur.x(), FPointeur.y());
  FAppui = Appui{FPointeur, cellule};
  if (const auto bordure = BordureSous(FPointeur)) {
    const int pointeur = bordure->Etat == TListState::gsColSizing ? FPointeur.x() : FPointeur.y();
    // The last value keeps the distance between pointer and border, so the border does not jump on
    // the first move. A border at 200 pressed at 203 gives -3; the pointer at 253 then puts it at
    // 250.
    FGeste = {bordure->Etat, bordure->Rang, bordure->Position, bordure->Position - pointeur};
    return viewport()->update();
  }
  const bool seul = !evenement.modifiers().testAnyFlags(Qt::ShiftModifier | Qt::ControlModifier | Qt::AltModifier);
  if (doubleClic && seul && cellule.Y >= GetFixedRows() && Avec(TKrTOption::AvecModification) && Editable) {
    if (!LaLigneEstSelectionnee(NumeroDeLigne(cellule.Y))) SelectionnerLigne(cellule);
    return EditerModification(cellule);
  }
  if (EstCelluleDeDonnees(cellule)) {
    AppuyerSurDonnees(cellule, evenement.modifiers());
  } else if (cellule.Y >= 0) {
    AppuyerSurCelluleFixe(cellule);
  }
  if (doubleClic) Declencher(OnDblClick);
}

// The creation row is a fixed row too, so it is tested before the titles. A moving gesture starts
// with its target equal to its origin: a click without a move therefore shifts nothing and can
// still count as a title click.
void TKrTCustomAbstractList::AppuyerSurCelluleFixe(TListCoord cellule) {
  if (EstLigneDeCreation(cellule.Y) && Editable) return EditerCreation(cellule.X);
  if (cellule.Y >= GetFixedRows()) {
    if (FOptions.Contient(TListOption::goRowMoving)) FGeste = {TListState::gsRowMoving, cellule.Y, cellule.Y};
  } else if (cellule.X >= GetFixedCols() && cellule.X < FGeometrie.Colonnes.FinDefilants()) {
    if (FOptions.Contient(TListOption::goColMoving)) FGeste = {TListState::gsColMoving, cellule.X, cellule.X};
  }
}

void TKrTCustomAbstractList::AppuyerSurDonnees(TListCoord cellule, Qt::KeyboardModifiers touches) {
  using enum TKrTOption;
  DefinirMode({});
  const bool bascule = touches.testFlag(Qt::ControlModifier) || Avec(AvecToggle);
  // testFlags needs both keys. This comes before the toggle, which Ctrl alone would trigger.
  if (touches.testFlags(Qt::ControlModifier | Qt::AltModifier)) {
    if (Avec(AvecDeplacement)) ArmerGlisser(AvecDeplacement, kDelaiDeplacement);
  } else if (touches.testFlag(Qt::ShiftModifier) && Avec(AvecMultiSelec)) {
    EtendreSelectionJusqua(cellule);
  } else if (bascule && (Avec(AvecMultiSelec) || LaLigneEstSelectionnee(NumeroDeLigne(cellule.Y)))) {
    BasculerSelectionLigne(cellule);
  } else {
    SelectionnerLigne(cellule);
    // Read after the selection: if this row did not become selected while others are, dragging it
    // must not arm the deletion of those others.
    const bool autreChoisie = NombreLignesSelectionnees() > 0 && !LaLigneEstSelectionnee(NumeroDeLigne(cellule.Y));
    if (Editable && Avec(AvecSuppression) && !autreChoisie) ArmerGlisser(AvecSuppression, kDelaiSuppression);
  }
  Declencher(OnClick);
}

std::optional<ZoneRedimensionnement> TKrTCustomAbstractList::BordureSous(QPoint point) const {
  if (!FOptions.Contient(TListOption::goColSizing)) return {};
  return FGeometrie.CalcZoneRedimensionnement(point.x(), point.y());
}

void TKrTCustomAbstractList::mouseMoveEvent(QMouseEvent* evenement) {
  FPointeur = evenement->position().toPoint();
  if (FGeste.etat != TListState::gsNormal) {
    SuivreGeste(FPointeur);
  } else if (FAppui) {
    // A drag of more than the threshold shows the ghost at once, without waiting for the end of
    // the delay.
    if (TimerSuppression.isActive() && AGlisse(FPointeur - FAppui->PointInitial)) AfficherFantome();
    if (FantomeEst(RoleFantome::Glisser)) SuivreGlisser(FPointeur);
  } else {
    SuivreHintDuTitre(FPointeur);
    ChoisirCurseur(FPointeur);
  }
  Declencher(OnMouseMove, *evenement);
}

void TKrTCustomAbstractList::ChoisirCurseur(QPoint point) {
  if (const auto bordure = BordureSous(point)) {
    viewport()->setCursor(bordure->Etat == TListState::gsColSizing ? Qt::SplitHCursor : Qt::SplitVCursor);
  } else if (ShowKrTHint && !HintDuTitre(MouseCoord(point.x(), point.y())).empty()) {
    viewport()->setCursor(CurseurPersonnalise(HintCursor));
  } else if (viewport()->testAttribute(Qt::WA_SetCursor)) {
    viewport()->unsetCursor();
  }
}

void TKrTCustomAbstractList::SuivreGeste(QPoint point) {
  if (FGeste.Retaille()) {
    FGeste.cible = (FGeste.SurColonne() ? point.x() : point.y()) + FGeste.decalage;
  } else {
    // The pointer can leave the viewport while the button is held. With a width of 400, x = 430 is
    // read as 399; with a width of 0 the outer max still gives 0.
    const TListCoord sous = MouseCoord(std::max(std::min(point.x(), FGeometrie.Largeur - 1), 0),
                                       std::max(std::min(point.y(), FGeometrie.Hauteur - 1), 0));
    const AxeDeListe& axe = FGeste.SurColonne() ? FGeometrie.Colonnes : FGeometrie.Lignes;
    const int rang = FGeste.SurColonne() ? sous.X : sous.Y;
    // Over a fixed cell or past the scrolling ones the last good target stays.
    if (rang >= axe.Fixes && rang < axe.FinDefilants()) FGeste.cible = rang;
  }
  viewport()->update();
}

void TKrTCustomAbstractList::TerminerGeste(const Geste& geste) {
  AxeDeListe& axe = geste.SurColonne() ? FGeometrie.Colonnes : FGeometrie.Lignes;
  viewport()->update();
  if (geste.rang >= axe.Nombre()) return;  // it has gone meanwhile
  if (geste.Retaille()) {
    // The size is the distance from the near edge of the column or row to the dropped border. With
    // 50 pixels of fixed columns, 100 of scrolled ones before this one, a drop at 230 and a
    // ColOffset of 10, it is 230 - 150 + 10 = 90.
    const int debut = axe.Etendue(0, axe.Fixes) + axe.Etendue(axe.Premier, geste.rang);
    const int taille = geste.cible - debut + (geste.SurColonne() ? FGeometrie.ColOffset : 0);
    if (taille > 1) geste.SurColonne() ? SetColWidth(geste.rang, taille) : SetRowHeight(geste.rang, taille);
    return;
  }
  if (geste.cible == geste.rang || geste.cible >= axe.Nombre()) return;
  axe.Deplacer(geste.rang, geste.cible);
  // The current cell and the anchor follow the move, so that they stay on the same column or row.
  for (TListCoord* cellule : {&FCurrent, &FAnchor}) {
    int& rang = geste.SurColonne() ? cellule->X : cellule->Y;
    rang = SuivreDeplacement(rang, geste.rang, geste.cible);
  }
  if (geste.SurColonne()) {
    // The display order must change before the widths are announced: TKrTStringList reads each
    // width through that order, and would otherwise store it in the wrong column.
    ColonneDeplacee(geste.rang, geste.cible);
    LargeursColonnesChangees();
  } else {
    HauteursLignesChangees();
    LigneDeplacee(geste.rang, geste.cible);
  }
}

void TKrTCustomAbstractList::mouseReleaseEvent(QMouseEvent* evenement) {
  const QPoint point = evenement->position().toPoint();
  if (evenement->button() == Qt::RightButton && FantomeEst(RoleFantome::Titre)) DetruireFantome();
  if (evenement->button() == Qt::LeftButton) {
    // Both are emptied before anything is called, so handlers run with no press or gesture
    // pending.
    const std::optional<Appui> appui = std::exchange(FAppui, std::nullopt);
    const Geste geste = std::exchange(FGeste, {});
    if (geste.etat != TListState::gsNormal) TerminerGeste(geste);
    Deposer(*evenement);
    const TListCoord cellule = MouseCoord(point.x(), point.y());
    const bool surTitre = cellule.Y >= 0 && cellule.Y < NombreLignesDeTitre();
    // Press and release must fall on the same title. A column dragged from 2 to 4 is released on
    // another cell, so it is moved without also being clicked.
    if (appui && surTitre && !geste.Retaille() && cellule == appui->CelluleInitiale) TitreClique(cellule.X);
  }
  Declencher(OnMouseUp, *evenement);
}

void TKrTCustomAbstractList::contextMenuEvent(QContextMenuEvent* evenement) {
  if (EnEdition() || (OnContextPopup && OnContextPopup(evenement->globalPos()))) return;
  if (!PopupMenu || evenement->reason() != QContextMenuEvent::Mouse) return;
  const int row = MouseCoord(evenement->x(), evenement->y()).Y;
  // A point outside the cells gives row -1, which this test also refuses.
  if (row < GetFixedRows() || !LaLigneEstSelectionnee(NumeroDeLigne(row))) return;
  DetruireFantome();
  PopupMenu->Popup(evenement->globalX(), evenement->globalY());
}
