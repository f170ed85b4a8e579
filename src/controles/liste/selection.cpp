/*
 * Keeps two separate selections: a rectangle of cells between an anchor and the current cell, and
 * a set of selected lines held by number rather than by row. Changes to the lines ask
 * RequeteSelection for what they add, replace the set through DefinirSelection, which repaints,
 * and then call SignalerSelection, so that handlers see the new set. The other requests combine an
 * option of the list, the place of the cell and the owner's consent.
 */
#include <algorithm>

#include "controles/liste/abstract_list.h"
#include "controles/liste/accessibilite.h"
#include "controles/liste/saisie.h"

namespace {

// Without a handler, the answer is yes.
bool Autorise(const TRequeteEvent& requete, TListCoord cellule) { return !requete || requete(cellule); }

}  // namespace

TListCoord TKrTCustomAbstractList::DansLaGrille(TListCoord cellule) const {
  // The lower limit is applied last, so an empty grid gives 0: min(5, -1) is -1, then max(-1, 0)
  // is 0.
  return {std::max(std::min(cellule.X, GetColCount() - 1), 0), std::max(std::min(cellule.Y, GetRowCount() - 1), 0)};
}

void TKrTCustomAbstractList::DeplacerCourant(TListCoord cellule, bool avecAncre) {
  FGeometrie.Colonnes.Verifier(cellule.X);
  FGeometrie.Lignes.Verifier(cellule.Y);
  if (!SelectionnerCellule(cellule.X, cellule.Y)) return;
  FCurrent = cellule;
  // With goRangeSelect and no request for the anchor, it stays behind and the rectangle stretches
  // from it to the new cell.
  if (avecAncre || !FOptions.Contient(TListOption::goRangeSelect)) FAnchor = cellule;
  viewport()->update();
}

void TKrTCustomAbstractList::SetCol(int col) {
  if (col == GetCol()) return;
  // The kept row is brought back into the grid, as it may be past the end since rows were removed,
  // and DeplacerCourant checks both.
  DeplacerCourant({col, DansLaGrille(FCurrent).Y});
  Declencher(OnClick);
}

void TKrTCustomAbstractList::SetRow(int row) {
  if (row == GetRow()) return;
  DeplacerCourant({DansLaGrille(FCurrent).X, row});
  Declencher(OnClick);
}

TListRect TKrTCustomAbstractList::GetSelection() const {
  // The current cell may be on either side of the anchor: 3,7 and 1,9 give columns 1 to 3 and rows
  // 7 to 9, ends included.
  const auto [gauche, droite] = std::minmax(FAnchor.X, FCurrent.X);
  const auto [haut, bas] = std::minmax(FAnchor.Y, FCurrent.Y);
  return {gauche, haut, droite, bas};
}

// Asks no one and raises no event. The bottom right cell becomes the current one.
void TKrTCustomAbstractList::SetSelection(const TListRect& cellules) {
  FAnchor = {cellules.Left, cellules.Top};
  FCurrent = {cellules.Right, cellules.Bottom};
  viewport()->update();
}

bool TKrTCustomAbstractList::EstCelluleDeDonnees(TListCoord cellule) const {
  return cellule.X >= GetFixedCols() && cellule.Y >= GetFixedRows() && cellule.Y < GetRowCount();
}

bool TKrTCustomAbstractList::RequeteSelection(TListCoord cellule) {
  if (EnEdition()) {
    // The click that ends an entry does not select as well.
    TerminerSaisieEnCours(false);
    return false;
  }
  return !Avec(TKrTOption::SansSelection) && EstCelluleDeDonnees(cellule) && Autorise(SurRequeteSelection, cellule);
}

bool TKrTCustomAbstractList::RequeteSuppression(TListCoord cellule) const {
  return Avec(TKrTOption::AvecSuppression) && EstCelluleDeDonnees(cellule) && Autorise(SurRequeteSuppression, cellule);
}

bool TKrTCustomAbstractList::RequeteDeplacement(TListCoord cellule) const {
  return Avec(TKrTOption::AvecDeplacement) && EstCelluleDeDonnees(cellule) && Autorise(SurRequeteDeplacement, cellule);
}

bool TKrTCustomAbstractList::RequeteCreation(TListCoord cellule) const {
  return EstLigneDeCreation(cellule.Y) && Autorise(SurRequeteCreation, cellule);
}

bool TKrTCustomAbstractList::RequeteModification(TListCoord cellule) const {
  // Unlike the requests above, this one accepts fixed columns.
  return Avec(TKrTOption::AvecModification) && cellule.Y >= GetFixedRows() && cellule.Y < GetRowCount() &&
         Autorise(SurRequeteModification, cellule);
}

Cardinal TKrTCustomAbstractList::LigneSelectionnee(Cardinal n) const {
  // Counts from 1; 0 stands for no such line.
  return n >= 1 && n <= NombreLignesSelectionnees() ? FTableSelection.GetItem(static_cast<Integer>(n - 1)) : 0;
}

// Tells no one: the caller does, with SignalerSelection.
void TKrTCustomAbstractList::DefinirSelection(EnsembleCardinal lignes) {
  // A drop deletes what is selected, which would no longer be what the ghost shows.
  if (FListModeState.Contient(TKrTOption::AvecSuppression) && FAppui && lignes != FTableSelection) DetruireFantome();
  FTableSelection = std::move(lignes);
  viewport()->update();
}

void TKrTCustomAbstractList::SignalerSelection() {
  AnnoncerSelection(*this);
  // SurSelection goes first, so that the information shown takes account of what its handler did.
  Declencher(SurSelection);
  Declencher(SurAfficherInfos);
}

void TKrTCustomAbstractList::DeselectionnerTout() {
  DefinirSelection({});
  SignalerSelection();
}

void TKrTCustomAbstractList::SelectionnerLigne(TListCoord cellule) {
  // Title rows are turned away before RequeteSelection, which would end a running entry.
  if (cellule.Y < GetFixedRows() || !RequeteSelection(cellule)) return;
  DefinirSelection({NumeroDeLigne(cellule.Y)});
  SignalerSelection();
}

void TKrTCustomAbstractList::EtendreSelectionJusqua(TListCoord cellule) {
  const Cardinal cliquee = NumeroDeLigne(cellule.Y);
  if (NombreLignesSelectionnees() == 0 || LaLigneEstSelectionnee(cliquee)) return;
  // Relies on the set being in ascending order. From 4 and 6, a click on 9 gives 4 to 9, on 2
  // gives 2 to 6, and on 5 gives 5 to 6. Lines that are refused are left out.
  const Cardinal plusGrande = LigneSelectionnee(NombreLignesSelectionnees());
  const Cardinal premiere = cliquee > plusGrande ? LigneSelectionnee(1) : cliquee;
  const Cardinal derniere = std::min(std::max(cliquee, plusGrande), NumeroDeLigne(GetRowCount() - 1));
  std::vector<Cardinal> lignes;
  for (Cardinal ligne = premiere; ligne <= derniere; ++ligne) {
    if (RequeteSelection({cellule.X, RangDeLigne(ligne)})) lignes.push_back(ligne);
  }
  DefinirSelection(EnsembleCardinal(std::move(lignes)));
  SignalerSelection();
}

void TKrTCustomAbstractList::BasculerSelectionLigne(TListCoord cellule) {
  EnsembleCardinal lignes = FTableSelection;
  const Cardinal ligne = NumeroDeLigne(cellule.Y);
  // Removing needs no permission; only adding does. The work is done on a copy, as
  // DefinirSelection compares it with the old set.
  if (!lignes.Remove(ligne) && RequeteSelection(cellule)) lignes.Add(ligne);
  DefinirSelection(std::move(lignes));
  SignalerSelection();
}

void TKrTCustomAbstractList::AfficherLigneSelectionnee() {
  const int row = RangDeLigne(LigneSelectionnee(1));
  if (row < GetFixedRows() || row >= GetRowCount()) return;
  const int derniereVisible = FGeometrie.CalcDrawInfo().LastFullVisibleRow;
  Integer suivante;
  // The result is ignored: what matters is the place of the first selected line from the top row
  // on. If that line is in full view, nothing scrolls, even when the first selected one is far
  // above.
  FTableSelection.Find(NumeroDeLigne(GetTopRow()), suivante);
  if (suivante < FTableSelection.Count() && RangDeLigne(FTableSelection.GetItem(suivante)) <= derniereVisible) return;
  SetTopRow(row < GetTopRow() ? row : FGeometrie.HautGauchePourMontrer({GetLeftCol(), row}).Y);
}
