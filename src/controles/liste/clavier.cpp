#include <QKeyEvent>
#include <algorithm>

#include "controles/liste/abstract_list.h"
#include "plateforme/valeur_provisoire.h"

namespace {

constexpr std::uint64_t kPauseDeFrappe = 1000;  // milliseconds after which another text begins

}  // namespace

// What the list does not use goes on to its window: Escape closes it, Enter presses its main button.
void TKrTCustomAbstractList::keyPressEvent(QKeyEvent* evenement) {
  const bool prise = (OnKeyDown && OnKeyDown(*evenement)) || !AccepterTouche(*evenement);
  evenement->setAccepted(prise || KeyDown(*evenement) || KeyPress(*evenement));
}

bool TKrTCustomAbstractList::KeyDown(const QKeyEvent& touche) {
  const bool avecCtrl = touche.modifiers().testFlag(Qt::ControlModifier);
  if (touche.modifiers().testFlag(Qt::AltModifier)) return false;
  if (!avecCtrl && Commander(touche.key())) return true;
  if (GetRowCount() <= GetFixedRows() || GetColCount() == 0) return false;
  if (avecCtrl && (touche.key() == Qt::Key_Up || touche.key() == Qt::Key_Down)) {
    ModifyScrollBar(Qt::Vertical, touche.key() == Qt::Key_Up ? TScrollCode::scLineUp : TScrollCode::scLineDown);
    return true;
  }
  const std::optional<TListCoord> cible = CibleDeTouche(touche.key(), avecCtrl);
  if (!cible) return false;
  FChaineParseur.clear();
  AllerA(*cible, !touche.modifiers().testFlag(Qt::ShiftModifier));
  return true;
}

bool TKrTCustomAbstractList::Commander(int touche) {
  using enum TKrTOption;
  const TListCoord choisie{GetFixedCols(), RangDeLigne(LigneSelectionnee(1))};
  switch (touche) {
    case Qt::Key_Escape:
      if (FFantome) {
        DetruireFantome();
        return true;
      }
      if (!FListModeState.Contient(AvecCreation)) return false;
      SignalerSelection();
      return true;
    case Qt::Key_Delete: {
      const ValeurProvisoire auClavier(FSuppressionClavier, true);
      if (RequeteSuppression(choisie)) Declencher(SurSuppression);
      return true;
    }
    case Qt::Key_Insert:
      if (Editable && Avec(AvecCreation)) EditerCreation();
      return true;
    case Qt::Key_F2:
      if (Editable && Avec(AvecModification) && EstCelluleDeDonnees(choisie)) Modifier(choisie, true);
      return true;
    case Qt::Key_Left:
    case Qt::Key_Right:
      ModifyScrollBar(Qt::Horizontal, touche == Qt::Key_Left ? TScrollCode::scLineUp : TScrollCode::scLineDown);
      return true;
    default:
      return false;
  }
}

int TKrTCustomAbstractList::LigneDeTravail() const {
  return std::min(NombreLignesSelectionnees() > 0 ? RangDeLigne(LigneSelectionnee(1)) : GetRow(), GetRowCount() - 1);
}

std::optional<TListCoord> TKrTCustomAbstractList::CibleDeTouche(int touche, bool avecCtrl) const {
  const int col = GetCol(), row = LigneDeTravail(), page = std::max(VisibleRowCount(), 1);
  switch (touche) {
    case Qt::Key_PageUp:
      return TListCoord{col, avecCtrl ? GetTopRow() : row - page};
    case Qt::Key_PageDown:
      return TListCoord{col, avecCtrl ? GetTopRow() + page - 1 : row + page};
    case Qt::Key_Home:
      return TListCoord{avecCtrl ? GetFixedCols() : col, GetFixedRows()};
    case Qt::Key_End:
      return TListCoord{avecCtrl ? GetColCount() - 1 : col, GetRowCount() - 1};
    case Qt::Key_Up:
      return TListCoord{col, row - 1};
    case Qt::Key_Down:  // first it selects the current row, where rows can be
      return TListCoord{col, NombreLignesSelectionnees() > 0 || Avec(TKrTOption::SansSelection) ? row + 1 : row};
    default:
      return {};
  }
}

void TKrTCustomAbstractList::AllerA(TListCoord cible, bool avecAncre) {
  cible = DansLaGrille({std::max(cible.X, GetFixedCols()), std::max(cible.Y, GetFixedRows())});
  if (cible.Y != LigneDeTravail() || NombreLignesSelectionnees() == 0) SelectionnerLigne(cible);
  if (cible.Y < GetTopRow() || cible.Y >= GetTopRow() + VisibleRowCount()) {
    SetTopRow(std::min(cible.Y, FGeometrie.HautGaucheMaximal().Y));
  }
  if (cible.X == GetCol() && (cible.Y == GetRow() || EstEditable())) return;
  DeplacerCourant(DansLaGrille(cible), avecAncre);
  Declencher(OnClick);
}

bool TKrTCustomAbstractList::KeyPress(const QKeyEvent& touche) {
  if (touche.key() == Qt::Key_Return || touche.key() == Qt::Key_Enter) return EstEditable();
  const QString frappe = touche.text();
  const bool efface = touche.key() == Qt::Key_Backspace;
  const bool ecrit = !frappe.isEmpty() && (frappe[0].isLetterOrNumber() || frappe[0] == ' ');
  if (!SurParseur || !(efface || ecrit) || touche.modifiers().testFlag(Qt::AltModifier)) return false;
  // What counts is when they were typed: a busy program gets its keys late.
  if (touche.timestamp() - std::exchange(FDerniereModifChaineParseur, touche.timestamp()) > kPauseDeFrappe) {
    FChaineParseur.clear();
  }
  efface ? FChaineParseur.chop(1) : void(FChaineParseur += frappe);
  const int ligne = SurParseur(DepuisQt(FChaineParseur));
  if (ligne >= 0 && GetRowCount() > GetFixedRows() && GetColCount() > 0) {
    AllerA({GetCol(), RangDeLigne(static_cast<Cardinal>(ligne))}, true);
  }
  return true;
}
