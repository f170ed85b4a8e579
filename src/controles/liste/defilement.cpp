#include <QScrollBar>
#include <QWheelEvent>
#include <algorithm>

#include "controles/liste/abstract_list.h"
#include "controles/socle/parente.h"
#include "plateforme/valeur_provisoire.h"

namespace {

bool AutoriseBarre(TScrollStyle barres, TScrollStyle barre) {
  return barres == barre || barres == TScrollStyle::ssBoth;
}

Qt::ScrollBarPolicy PolitiqueDeBarre(bool visible) { return visible ? Qt::ScrollBarAlwaysOn : Qt::ScrollBarAlwaysOff; }

// The field of an entry stays over its cell when the window is resized.
void SuivreCellule(const QWidget& vue, const QRect& avant, const TRect& apres) {
  for (QWidget* champ : Enfants(vue)) {
    if (champ->geometry() == avant && !apres.EstVide()) champ->setGeometry(EnQt(apres));
  }
}

}  // namespace

// The bars count rows and columns, so that each can be reached however many there are.
void TKrTCustomAbstractList::ActualiserDefilement() {
  if (FBarresEnReglage) return;
  const QRect saisie = EnQt(CellRect(FCelluleSaisie.X, FCelluleSaisie.Y));
  const QSize place = size().shrunkBy(QMargins() + frameWidth());
  const int epaisseur = verticalScrollBar()->sizeHint().width();
  bool horizontale = false, verticale = false;
  TListCoord course;
  for (int passe = 0; passe < 3; ++passe) {  // each bar may take the room that makes the other necessary
    FGeometrie.Retailler(place.width() - (verticale ? epaisseur : 0), place.height() - (horizontale ? epaisseur : 0));
    course = FGeometrie.Course();
    horizontale = course.X > 0 && AutoriseBarre(FScrollBars, TScrollStyle::ssHorizontal);
    verticale = course.Y > 0 && AutoriseBarre(FScrollBars, TScrollStyle::ssVertical);
  }
  {
    const ValeurProvisoire reglage(FBarresEnReglage, true);
    horizontalScrollBar()->setRange(0, horizontale ? course.X : 0);
    verticalScrollBar()->setRange(0, verticale ? course.Y : 0);
    const auto x = PolitiqueDeBarre(horizontale), y = PolitiqueDeBarre(verticale);
    if (horizontalScrollBarPolicy() != x) setHorizontalScrollBarPolicy(x);
    if (verticalScrollBarPolicy() != y) setVerticalScrollBarPolicy(y);
  }
  DefinirColOffset(FGeometrie.DefileParPixels() ? std::min(FGeometrie.ColOffset, course.X) : 0);
  const TListCoord maximal = FGeometrie.HautGaucheMaximal();
  DefinirHautGauche({std::min(GetLeftCol(), maximal.X), std::min(GetTopRow(), maximal.Y)});
  PlacerCurseursDesBarres();
  SuivreCellule(*viewport(), saisie, CellRect(FCelluleSaisie.X, FCelluleSaisie.Y));
}

TScrollStyle TKrTCustomAbstractList::ScrollState() const {
  using enum TScrollStyle;
  const bool verticale = verticalScrollBar()->maximum() > 0;
  if (horizontalScrollBar()->maximum() > 0) return verticale ? ssBoth : ssHorizontal;
  return verticale ? ssVertical : ssNone;
}

int TKrTCustomAbstractList::ValeurDeBarre(Qt::Orientation barre) const {
  if (barre == Qt::Vertical) return GetTopRow() - GetFixedRows();
  return FGeometrie.DefileParPixels() ? FGeometrie.ColOffset : GetLeftCol() - GetFixedCols();
}

void TKrTCustomAbstractList::PlacerCurseursDesBarres() {
  const ValeurProvisoire reglage(FBarresEnReglage, true);
  const bool parPixels = FGeometrie.DefileParPixels();
  horizontalScrollBar()->setSingleStep(parPixels ? fontMetrics().horizontalAdvance('0') : 1);
  horizontalScrollBar()->setPageStep(parPixels ? FGeometrie.Largeur : std::max(VisibleColCount() - 1, 1));
  verticalScrollBar()->setPageStep(std::max(VisibleRowCount() - 1, 1));
  for (QScrollBar* barre : {horizontalScrollBar(), verticalScrollBar()}) {
    barre->setTracking(FOptions.Contient(TListOption::goThumbTracking));
    if (const int valeur = ValeurDeBarre(barre->orientation()); valeur != barre->value()) barre->setValue(valeur);
  }
}

void TKrTCustomAbstractList::scrollContentsBy(int dx, int) {
  if (FBarresEnReglage) return;
  const QScrollBar& barre = *(dx != 0 ? horizontalScrollBar() : verticalScrollBar());
  Defiler(barre.orientation(), barre.value());
}

void TKrTCustomAbstractList::Defiler(Qt::Orientation barre, int valeur) {
  if (EnEdition()) return PlacerCurseursDesBarres();
  if ((focusPolicy() & Qt::TabFocus) != 0 && !Avec(TKrTOption::AvecModification)) setFocus();
  const TListCoord course = FGeometrie.Course();
  valeur = std::clamp(valeur, 0, barre == Qt::Vertical ? course.Y : course.X);
  Invalidate();
  if (barre == Qt::Vertical) return SetTopRow(GetFixedRows() + valeur);
  FGeometrie.DefileParPixels() ? DefinirColOffset(valeur) : SetLeftCol(GetFixedCols() + valeur);
}

void TKrTCustomAbstractList::ModifyScrollBar(Qt::Orientation barre, TScrollCode code, int position) {
  const bool verticale = barre == Qt::Vertical, parPixels = !verticale && FGeometrie.DefileParPixels();
  const QScrollBar& pas = *(verticale ? verticalScrollBar() : horizontalScrollBar());
  const int valeur = ValeurDeBarre(barre), course = verticale ? FGeometrie.Course().Y : FGeometrie.Course().X;
  switch (code) {
    case TScrollCode::scLineUp:
      return Defiler(barre, valeur - pas.singleStep());
    case TScrollCode::scLineDown:
      return Defiler(barre, valeur + pas.singleStep());
    case TScrollCode::scPageUp: {
      const TListCoord avant = FGeometrie.HautGauchePourMontrer(FGeometrie.HautGauche());
      const int page = verticale ? GetTopRow() - avant.Y : GetLeftCol() - avant.X;
      return Defiler(barre, valeur - (parPixels ? pas.pageStep() : std::max(page, 1)));
    }
    case TScrollCode::scPageDown:
      return Defiler(barre, valeur + pas.pageStep());
    case TScrollCode::scTrack:
      if (!FOptions.Contient(TListOption::goThumbTracking)) return;
      [[fallthrough]];
    case TScrollCode::scPosition:
      if (parPixels) return Defiler(barre, position);
      position = std::clamp(position, 0, kEchelleDefilement);
      return Defiler(barre, static_cast<int>(std::int64_t{position} * course / kEchelleDefilement));
    case TScrollCode::scTop:
      return Defiler(barre, 0);
    case TScrollCode::scBottom:
      return Defiler(barre, course);
  }
}

void TKrTCustomAbstractList::DefinirColOffset(int decalage) {
  if (std::exchange(FGeometrie.ColOffset, decalage) == decalage) return;
  viewport()->update();
  PlacerCurseursDesBarres();
  Declencher(OnColOffSetChange, decalage);
}

void TKrTCustomAbstractList::DefinirHautGauche(TListCoord cellule) {
  const TListCoord ancien = FGeometrie.HautGauche();
  const TListCoord nouveau{std::max(cellule.X, GetFixedCols()), std::max(cellule.Y, GetFixedRows())};
  if (nouveau == ancien) return;
  FGeometrie.Colonnes.Premier = nouveau.X;
  FGeometrie.Lignes.Premier = nouveau.Y;
  AvantChangementHautGauche(ancien, nouveau);
  PlacerCurseursDesBarres();
  viewport()->update();
  HautGaucheChange();
}

void TKrTCustomAbstractList::ClampInView(TListCoord cellule) {
  const TListKrTDrawInfo info = FGeometrie.CalcDrawInfo();
  const TListCoord auBout = FGeometrie.HautGauchePourMontrer(cellule);
  TListCoord hautGauche = FGeometrie.HautGauche();
  if (cellule.X < hautGauche.X) hautGauche.X = cellule.X;
  if (cellule.X > info.LastFullVisibleCol && cellule.X < FGeometrie.Colonnes.FinDefilants()) hautGauche.X = auBout.X;
  const int tolerance = Avec(TKrTOption::AvecCreation) ? 1 : 0;
  if (std::max(cellule.Y, GetFixedRows()) < hautGauche.Y - tolerance) hautGauche.Y = cellule.Y;
  if (cellule.Y > info.LastFullVisibleRow) hautGauche.Y = auBout.Y;
  DefinirHautGauche(hautGauche);
}

void TKrTCustomAbstractList::wheelEvent(QWheelEvent* evenement) {
  if (EnEdition()) return;
  if (evenement->angleDelta().y() == 0) return AvecSkin::wheelEvent(evenement);
  FCransDeMolette += evenement->angleDelta().y();  // a touch pad sends a notch in many small steps
  const int lignes = FCransDeMolette / QWheelEvent::DefaultDeltasPerStep;
  FCransDeMolette %= QWheelEvent::DefaultDeltasPerStep;
  SetTopRow(std::min(GetTopRow() - lignes, FGeometrie.HautGaucheMaximal().Y));
}
