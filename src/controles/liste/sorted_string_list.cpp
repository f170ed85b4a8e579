/*
 * Keeps the column and direction of the sort, and leaves the sorting itself to the owner's SurTri.
 * A click on a title and F6 both go through TitreClique to Trier.
 */
#include "controles/liste/sorted_string_list.h"

#include <QKeyEvent>

#include "controles/peau/traits.h"

namespace {

constexpr int kRetraitMarqueDeTri = 12;

}  // namespace

TKrTSortedStringList::TKrTSortedStringList(QWidget* parent) : TKrTStringList(parent) {
  AdopterLeSkin();
  // Reaching the first row and advancing are the same here: the owner gets a line number each
  // time. SurAccederCellule is read at the call, so it can be set later.
  SurAccederAuPremier = SurAvancer = [this](TListCoord cellule) {
    if (SurAccederCellule) SurAccederCellule(NumeroDeLigne(cellule.Y));
  };
}

void TKrTSortedStringList::Trier(Tri tri) {
  FTri = std::move(tri);
  Declencher(SurTri, FTri);
  Invalidate();
  // The selected line may have moved out of view.
  AfficherLigneSelectionnee();
}

void TKrTSortedStringList::TitreClique(int col) {
  const std::string nom = NomColonneAffichee(col + 1);
  // A new column starts upwards; the same one again turns round.
  if (SurTri && !nom.empty()) Trier({nom, FTri != Tri{nom, true}});
}

// Each column in turn, upwards then downwards.
void TKrTSortedStringList::keyPressEvent(QKeyEvent* evenement) {
  if (evenement->key() != Qt::Key_F6 || NbInfoColonnes() == 0) return TKrTStringList::keyPressEvent(evenement);
  const int position = PositionOrdreColonne(NumeroColonneParNom(FTri.Colonne));
  // Positions count from 1, columns from 0. With 3 columns, downwards on the third gives 3 % 3 =
  // 0, the first.
  TitreClique(position < 0 ? 0 : FTri.Croissant ? position - 1 : position % NbInfoColonnes());
}

void TKrTSortedStringList::DessinerCelluleListe(int col, int row, TListKrTDrawState etat, TRect& rect) {
  const bool marque =
      row == NombreLignesDeTitre() - 1 && !FTri.Colonne.empty() && NomColonneAffichee(col + 1) == FTri.Colonne;
  if (!marque) return TKrTStringList::DessinerCelluleListe(col, row, etat, rect);
  const QPointF centre(rect.Right - kRetraitMarqueDeTri, (rect.Top + rect.Bottom) / 2);
  rect.Right -= kRetraitMarqueDeTri;
  // Text first, in the narrowed cell, so that its background does not cover the mark.
  TKrTStringList::DessinerCelluleListe(col, row, etat, rect);
  DessinerChevron(Canvas(), centre, FTri.Croissant ? Qt::UpArrow : Qt::DownArrow, Canvas().Couleur(clHighlight));
}
