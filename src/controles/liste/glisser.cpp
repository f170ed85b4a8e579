/*
 * Handles the floating ghost of a list, which serves both for dragging a row to move or delete it
 * and for the hints of title cells. A drag is armed with a delay, shown once the owner agrees,
 * follows the mouse and ends in Deposer. The uses share FFantome, with FRoleFantome telling which
 * one is current and FCelluleDuFantome the cell its caption was made for.
 */
#include <QMouseEvent>

#include "controles/bulles/fantome.h"
#include "controles/liste/abstract_list.h"

namespace {

ModeleFantome ModeleDe(const TKrTCustomAbstractList& liste) {
  return {liste.GetEstQoSkinListe(), GetFont(liste), {liste.GetDefaultColWidth(), liste.GetDefaultRowHeight()}};
}

std::string InfoFantome(const TKrTCustomAbstractList& liste, TListCoord cellule) {
  const bool connue = liste.SurAccederInfoFantome && cellule.Y >= 0;
  std::string texte = connue ? liste.SurAccederInfoFantome(cellule.X, cellule.Y) : "";
  return texte.empty() ? std::string(12, ' ') : texte;
}

bool EstDansLaListe(const TKrTCustomAbstractList& liste, QPoint point) {
  // The point is in viewport coordinates and is tested against the whole widget, so a frame or
  // scroll bar around the viewport counts as inside.
  return liste.rect().contains(liste.viewport()->mapToParent(point));
}

}  // namespace

void TKrTCustomAbstractList::ArmerGlisser(TKrTOption mode, int delai) {
  if (!FAppui) return;  // the owner has opened a box meanwhile
  DefinirMode({mode});
  TimerSuppression.start(delai);
}

void TKrTCustomAbstractList::AfficherFantome() {
  TimerSuppression.stop();
  if (!FAppui) return;
  // A copy, because the owner's answer below may take time and the press may be over by then;
  // FAppui is tested again for that reason.
  const Appui appui = *FAppui;
  const bool suppression = FListModeState.Contient(TKrTOption::AvecSuppression);
  const bool permis =
      suppression ? RequeteSuppression(appui.CelluleInitiale) : RequeteDeplacement(appui.CelluleInitiale);
  if (!permis || !FAppui) return;
  const std::string texte = InfoFantome(*this, appui.CelluleInitiale);
  DesactiverHint(false);
  FFantome = TFantome::CreerFantomeDeplacement(ModeleDe(*this), suppression);
  FRoleFantome = RoleFantome::Glisser;
  FCelluleDuFantome = appui.CelluleInitiale;
  FFantome->SetCaption(texte);
  SuivreGlisser(appui.PointInitial);
  FFantome->show();
}

void TKrTCustomAbstractList::AccederCouleursFantomeParDefaut(TColor& fond, TColor& forme) const {
  forme = clWhite;
  // Inside the list the ghost is navy whatever the mode; outside, red announces a deletion and
  // green a move. The test uses FPointeur, not the point given to SuivreGlisser.
  fond = EstDansLaListe(*this, FPointeur)                       ? clNavy
         : FListModeState.Contient(TKrTOption::AvecSuppression) ? clRed
                                                                : clGreen;
}

void TKrTCustomAbstractList::SuivreGlisser(QPoint point) {
  const QPoint ecran = viewport()->mapToGlobal(point);
  if (ShowKrtLigne && SurAccederInfoFantome) {
    const TListCoord cellule = MouseCoord(point.x(), point.y());
    // The exchange stores the new cell and compares the old one, so the owner is asked for a text
    // only when the cell changes.
    if (std::exchange(FCelluleDuFantome, cellule) != cellule) FFantome->SetCaption(InfoFantome(*this, cellule));
    return FFantome->PlacerFantomeLigne(ecran, viewport()->mapToParent(point), size());
  }
  TColor fond, forme;
  AccederCouleursFantomeParDefaut(fond, forme);
  Declencher(SurAccederCouleursFantome, fond, forme);
  FFantome->SetCouleurs(fond, forme);
  FFantome->PlacerFantome(ecran, false);
}

void TKrTCustomAbstractList::Deposer(const QMouseEvent& evenement) {
  // Role and mode are read first, since DetruireFantome removes the ghost and the two drag flags.
  const bool glisse = FantomeEst(RoleFantome::Glisser);
  const TListKrTModeState mode = FListModeState;
  DetruireFantome();
  if (!glisse) return;
  FListModeState = mode;  // for the owner to read
  if (mode.Contient(TKrTOption::AvecDeplacement)) {
    Declencher(SurDeplacement, evenement);
  } else if (SuppressionSimple || !EstDansLaListe(*this, evenement.position().toPoint())) {
    Declencher(SurSuppression);
  }
  DefinirMode({});
}

// With it goes the drag, begun or only armed.
void TKrTCustomAbstractList::DetruireFantome() {
  TimerSuppression.stop();
  FListModeState -= {TKrTOption::AvecSuppression, TKrTOption::AvecDeplacement};
  // A drag that was only armed has no ghost, so hints were not touched and need no restoring.
  if (!FFantome) return;
  FFantome.reset();
  DesactiverHint(true);
}

std::string TKrTCustomAbstractList::HintDuTitre(TListCoord cellule) const {
  return cellule.Y >= 0 && cellule.Y < NombreLignesDeTitre() ? TexteHintCellule(cellule.X, cellule.Y) : "";
}

void TKrTCustomAbstractList::MontrerHintDuTitre(TListCoord cellule) {
  const std::string texte = HintDuTitre(cellule);
  if (texte.empty()) return;
  DesactiverHint(false);
  if (!FantomeEst(RoleFantome::Titre)) FFantome = TFantome::CreerFantomeHint(ModeleDe(*this), true);
  FRoleFantome = RoleFantome::Titre;
  FCelluleDuFantome = cellule;
  FFantome->SetCaption(texte);
  const TRect titre = CellScreenRect(cellule.X, cellule.Y);
  // The hint goes below the title only if the list is tall enough for one more default row: with 1
  // fixed row and a default height of 24, from 48 up. Otherwise it covers the title.
  const bool placeDessous = height() >= (GetFixedRows() + 1) * GetDefaultRowHeight();
  FFantome->PlacerFantome(GetEstQoSkinListe() ? QPoint((titre.Left + titre.Right) / 2, titre.Top - FFantome->height())
                                              : QPoint(titre.Left, placeDessous ? titre.Bottom : titre.Top),
                          true);
  FFantome->show();
}

void TKrTCustomAbstractList::SuivreHintDuTitre(QPoint point) {
  const TListCoord cellule = MouseCoord(point.x(), point.y());
  if (!FFantome || cellule == FCelluleDuFantome) return;
  if (FRoleFantome == RoleFantome::TitreDiffere || !viewport()->rect().contains(point)) return DetruireFantome();
  FCelluleDuFantome = cellule;
  // Over a cell without a hint the ghost is hidden but kept, so the next title can reuse it; a
  // delayed hint is destroyed as soon as the cell changes.
  HintDuTitre(cellule).empty() ? FFantome->hide() : MontrerHintDuTitre(cellule);
}

void TKrTCustomAbstractList::AfficherKrTHint(QPoint ecran) {
  const QPoint point = viewport()->mapFromGlobal(ecran);
  const TListCoord cellule = MouseCoord(point.x(), point.y());
  const std::string texte = HintDuTitre(cellule);
  // No hint appears while a button press is being followed, which leaves the ghost free for a
  // drag.
  if (texte.empty() || FAppui) return;
  DesactiverHint(false);
  FFantome = TFantome::CreerFantomeHintDiffere(ModeleDe(*this));
  FRoleFantome = RoleFantome::TitreDiffere;
  FCelluleDuFantome = cellule;
  FFantome->SetCaption(texte);
  FFantome->PlacerFantome(ecran, true);
  FFantome->show();
}
