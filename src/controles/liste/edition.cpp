/*
 * Runs entry inside the cells of a list, either for a new row typed in the last fixed row or for
 * existing cells. The base class asks the owner, sets the mode and moves the current cell; the
 * string list walks from cell to cell, and the key that ended one entry decides the next step.
 * FListModeState and FCelluleSaisie carry the state, so the mode must be set before a walk and is
 * cleared after it.
 */
#include <algorithm>

#include "controles/liste/saisie.h"
#include "controles/liste/string_list.h"
#include "controles/socle/bureau.h"

namespace {

// Steps are {columns, rows}. Home and End move by a single column, as the two tab keys do, and
// tvAucune gives {0, 0}, which keeps the walk on the same cell.
TListCoord PasDeModification(TypeToucheDeValidation touche) {
  using enum TypeToucheDeValidation;
  switch (touche) {
    case tvRetour:
    case tvFlecheBas:
    case tvPageBas:
      return {0, 1};
    case tvFlecheHaut:
    case tvPageHaut:
      return {0, -1};
    case tvTabulationArriere:
    case tvDebut:
    case tvFlecheGauche:
      return {-1, 0};
    case tvTabulationAvant:
    case tvFin:
    case tvFlecheDroite:
      return {1, 0};
    case tvAucune:
      break;
  }
  return {0, 0};
}

}  // namespace

void TKrTCustomAbstractList::DefinirMode(TListKrTModeState mode) {
  using enum TListOption;
  FListModeState = mode;
  // goEditing and goRangeSelect exclude each other: creation and modification bring in the first,
  // and any other mode, the empty one included, brings back the second.
  const bool saisie = mode.Contient(TKrTOption::AvecCreation) || mode.Contient(TKrTOption::AvecModification);
  FOptions.Ajouter(saisie ? goEditing : goRangeSelect);
  FOptions.Enlever(saisie ? goRangeSelect : goEditing);
}

TListCoord TKrTCustomAbstractList::CellEnEdition() const {
  // FCelluleSaisie is also set during a creation, but the caller then gets the default coordinate.
  return FListModeState.Contient(TKrTOption::AvecModification) ? FCelluleSaisie : TListCoord{};
}

void TKrTCustomAbstractList::DeplacerSaisie(int row) {
  FCelluleSaisie.Y = row;
  DeplacerCourant(FCelluleSaisie);
  ClampInView(FCelluleSaisie);
  // The rectangle is read after ClampInView, because scrolling changes where the cell lies.
  DeplacerSaisieEnCours(CellRect(FCelluleSaisie.X, FCelluleSaisie.Y));
}

void TKrTCustomAbstractList::EditerCreation(int col) {
  if (EnEdition() || TesterSaisieEnCours()) return;
  const TListCoord cellule{col, GetFixedRows() - 1};
  RequeteCreation(cellule) ? ParcourirCreation(cellule) : Declencher(OnClick);
}

void TKrTCustomAbstractList::Modifier(TListCoord cellule, bool auPlusProche) {
  if (EnEdition() || TesterSaisieEnCours()) return;
  if (RequeteModification(cellule)) {
    Declencher(SurModification);
    DefinirMode({TKrTOption::AvecModification});
    ParcourirModification(cellule, auPlusProche);
  }
  Declencher(OnDblClick);
}

void TKrTCustomAbstractList::ParcourirCreation(TListCoord cellule) {
  DeselectionnerTout();
  DefinirMode({TKrTOption::AvecCreation});
  DeplacerCourant(cellule);
  Declencher(OnClick);
}

void TKrTCustomAbstractList::ParcourirModification(TListCoord cellule, bool) { ChoisirPourModifier(cellule); }

void TKrTCustomAbstractList::ChoisirPourModifier(TListCoord cellule) {
  DefinirSelection({NumeroDeLigne(cellule.Y)});
  DeplacerCourant(cellule);
  AfficherLigneSelectionnee();
  SignalerSelection();
}

void TKrTCustomAbstractList::EntrerDansCellule(TListCoord cellule, const std::function<void()>& saisir) {
  struct Sortie {
    TKrTCustomAbstractList& liste;
    ~Sortie() {
      liste.FCelluleSaisie = {};
      liste.DesactiverHint(true);
      liste.viewport()->update();
    }
  };
  DeplacerCourant(cellule);
  ClampInView(cellule);
  // The field lies over the cell, which must show; the list lets the row just above the first stay hidden.
  if (cellule.Y >= GetFixedRows() && cellule.Y < GetTopRow()) SetTopRow(cellule.Y);
  // The destructor clears the entry cell whether saisir returns or throws, so no stale cell
  // outlives the entry.
  const Sortie sortie{*this};
  FCelluleSaisie = cellule;
  if (FListModeState.Contient(TKrTOption::AvecModification)) DesactiverHint(false);
  viewport()->update();
  saisir();
}

bool TKrTStringList::EstColonneEditable(int col) const {
  const TInfoColonne* colonne = ColonneDeGrille(col);
  return colonne && colonne->EditableAvecProcedureEdition();
}

// The search begins with `col` itself and moves by `sens`, which must be 1 or -1: with 0 it would
// never leave a column that can't be edited. Running off the grid gives -1.
int TKrTStringList::ColonneEditableDepuis(int col, int sens) const {
  while (ColonneDeGrille(col) && !EstColonneEditable(col)) col += sens;
  return ColonneDeGrille(col) ? col : -1;
}

// True when the walk goes on. Rows and columns may have gone during the previous entry.
bool TKrTStringList::Saisir(TListCoord cellule, TypeToucheDeValidation& toucheFinale) {
  if (!ColonneDeGrille(cellule.X) || cellule.Y >= GetRowCount()) return false;
  // Holding a shared pointer keeps the column alive even if its own procedure removes it from the
  // table. FOrdreAffichage holds numbers that start at 1, hence the -1.
  const std::shared_ptr<TInfoColonne> colonne = FTableColonnes[FOrdreAffichage[cellule.X] - 1];
  bool continuer = true;
  EntrerDansCellule(cellule,
                    [&] { colonne->AppliquerProcedureEdition(cellule.X, cellule.Y, toucheFinale, continuer); });
  return continuer && !Bureau::Courant().GetBoucle().EstTerminee();
}

TListCoord TKrTStringList::ContinuerEdition(TListCoord cellule, TypeToucheDeValidation toucheFinale) const {
  if (SurContinuerEdition) {
    TListCoord offset{0, 0};
    SurContinuerEdition(cellule, toucheFinale, offset);
    return offset;
  }
  // Without a handler, a modification follows the key in four directions, while a creation moves
  // on with Return alone; another key gives 0 and the same column is entered again.
  if (!ModeState().Contient(TKrTOption::AvecCreation)) return PasDeModification(toucheFinale);
  return {toucheFinale == TypeToucheDeValidation::tvRetour ? 1 : 0, 0};
}

// True when it has been entered to its end.
bool TKrTStringList::SaisirNouvelleLigne() {
  // Stays false when no column on the way can be edited. ParcourirCreation then stops instead of
  // starting new rows forever.
  bool uneSaisie = false;
  for (int position = 0; position >= 0 && position < std::ssize(FOrdreCreation);) {
    const TListCoord cellule{PositionOrdreColonne(FOrdreCreation[position]) - 1, GetFixedRows() - 1};
    if (cellule.X < 0) break;
    auto toucheFinale = TypeToucheDeValidation::tvRetour;
    const bool editable = EstColonneEditable(cellule.X);
    if (editable && !Saisir(cellule, toucheFinale)) return false;
    uneSaisie |= editable;
    const int pas = ContinuerEdition(cellule, toucheFinale).X;
    position += pas == 0 && !editable ? 1 : pas;  // staying where nothing waits for the user would never end
  }
  return uneSaisie;
}

void TKrTStringList::ParcourirCreation(TListCoord) {
  const TListCoord retour = DansLaGrille({GetCol(), GetRow()});
  DefinirMode({TKrTOption::AvecCreation});
  for (bool continuer = true; continuer && GetColCount() > 0;) {
    DeselectionnerTout();
    continuer = SaisirNouvelleLigne() && (!SurTerminerCreation || SurTerminerCreation());
    // The starting cell is fitted to the grid again after each row, as the entry or
    // SurTerminerCreation may have changed the rows and columns.
    DeplacerCourant(DansLaGrille(retour));
    ClampInView(DansLaGrille(retour));
  }
  Declencher(SurTerminerEdition);
  DefinirMode({});
  InvalidateRow(GetFixedRows() - 1);
}

std::optional<TListCoord> TKrTStringList::CelluleSuivante(TListCoord cellule,
                                                          TypeToucheDeValidation toucheFinale) const {
  const TListCoord offset = ContinuerEdition(cellule, toucheFinale);
  TListCoord suivante{cellule.X + offset.X, cellule.Y + offset.Y};
  // A step of one column skips those that can't be edited: from column 2 with offset 1, if 3 is
  // closed and 4 is open, the walk goes to 4. A longer jump from the handler must land on an
  // editable column, or the walk ends.
  if (std::abs(offset.X) == 1) suivante.X = ColonneEditableDepuis(suivante.X, offset.X);
  if (offset.X != 0 && !EstColonneEditable(suivante.X)) return {};
  if (suivante.X >= GetColCount() || suivante.Y < GetFixedRows() || suivante.Y >= GetRowCount()) return {};
  return suivante;
}

void TKrTStringList::ParcourirModification(TListCoord cellule, bool auPlusProche) {
  if (auPlusProche) {
    const int aDroite = ColonneEditableDepuis(cellule.X, 1);
    // The right side wins whatever the distance: with columns 1 and 4 editable, a start at 2 goes
    // to 4. If neither side has one, X becomes -1 and no cell is entered.
    cellule.X = aDroite >= 0 ? aDroite : ColonneEditableDepuis(cellule.X, -1);
  }
  if (EstColonneEditable(cellule.X)) {
    auto toucheFinale = TypeToucheDeValidation::tvRetour;
    while (Saisir(cellule, toucheFinale)) {
      const std::optional<TListCoord> suivante = CelluleSuivante(cellule, toucheFinale);
      if (!suivante) break;
      cellule = *suivante;
      ChoisirPourModifier(cellule);
    }
    Declencher(SurTerminerEdition);
  }
  DefinirMode({});
}
