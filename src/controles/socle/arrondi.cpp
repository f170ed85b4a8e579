/*
 * Keeps a control's radius, corners and border, and turns them into a window mask or painted
 * paths. A setter goes through Changer, which stores the value, hands it to the descendants that
 * still follow, and ends in Actualiser; that repaints the control and rebuilds or removes its
 * mask. The event filter does the same work when the parent, the size or the window state changes.
 * AppliquerArrondis is called from the control's painting and reads the values as they then stand.
 */
#include "controles/socle/arrondi.h"

#include <QEvent>
#include <QPainter>
#include <cmath>

#include "controles/socle/parente.h"

void TQoCouleurActive::SetCouleur(bool active, TColor couleur) {
  (active ? FCouleurActive : FCouleurInactive) = couleur;
  if (FParent) FParent->update();
}

TQoCustomArrondi::TQoCustomArrondi(QWidget& parent) : CouleurBordure(&parent), FParent(parent) {
  // The active colour would otherwise start black; this makes both states begin with the same
  // tone.
  CouleurBordure.SetCouleur(true, kJeuxCouleurs[0].CouleurMoyen1);
  parent.installEventFilter(this);
}

template <typename T>
void TQoCustomArrondi::Changer(Heritable<T> TQoCustomArrondi::*propriete, T valeur) {
  // An equal value changes nothing, not even whether the control follows its ancestor.
  if ((this->*propriete).valeur == valeur) return;
  IArrondi* ancetre = Ancetre<IArrondi>(&FParent);
  // With 12 on the ancestor, setting 4 here ends the following, while setting 12 leaves it as it
  // was.
  if (ancetre && (ancetre->Arrondi().*propriete).valeur != valeur) (this->*propriete).suitParent = false;
  (this->*propriete).valeur = valeur;
  // The new value must be stored before this: a child compares what it receives with its
  // ancestor's value, and would stop following if it still found the old one.
  PourLesPremiersDescendants<IArrondi>(FParent, [&](IArrondi& enfant) {
    if ((enfant.Arrondi().*propriete).suitParent) enfant.Arrondi().Changer(propriete, valeur);
  });
  Actualiser();
}

template <typename T>
void TQoCustomArrondi::Suivre(Heritable<T> TQoCustomArrondi::*propriete, bool suivre) {
  (this->*propriete).suitParent = suivre;
  // When following ends, or there is no ancestor to follow, the control keeps the value it has.
  IArrondi* ancetre = suivre ? Ancetre<IArrondi>(&FParent) : nullptr;
  if (!ancetre) return;
  (this->*propriete).valeur = (ancetre->Arrondi().*propriete).valeur;
  Actualiser();
}

void TQoCustomArrondi::SetRayonCourbure(int rayon) { Changer(&TQoCustomArrondi::FRayonCourbure, rayon); }

void TQoCustomArrondi::SetParentRayonCourbure(bool suivre) { Suivre(&TQoCustomArrondi::FRayonCourbure, suivre); }

void TQoCustomArrondi::SetCoinsArrondis(TCoinsArrondis coins) { Changer(&TQoCustomArrondi::FCoinsArrondis, coins); }

void TQoCustomArrondi::SetParentCoinsArrondis(bool suivre) { Suivre(&TQoCustomArrondi::FCoinsArrondis, suivre); }

void TQoCustomArrondi::Fixer(int rayon, TCoinsArrondis coins) {
  // Cleared first, because Changer leaves the flags alone when a value is already the current one
  // or equals the ancestor's.
  FRayonCourbure.suitParent = FCoinsArrondis.suitParent = false;
  SetRayonCourbure(rayon);
  SetCoinsArrondis(coins);
}

void TQoCustomArrondi::SetBordure(bool bordure) {
  if (std::exchange(FBordure, bordure) != bordure) FParent.update();
}

void TQoCustomArrondi::SetLargeurBordure(int largeur) {
  if (std::exchange(FLargeurBordure, largeur) != largeur) FParent.update();
}

void TQoCustomArrondi::Actualiser() {
  FParent.update();
  // A child paints its own shape, so a mask left from a time as a window must go.
  if (!FParent.isWindow()) return FParent.clearMask();
  // Not a translucent window: without a compositor its corners would be black.
  const TCoinsArrondis coins = FParent.isMaximized() ? TCoinsArrondis() : GetCoinsArrondis();
  // A maximized window gets an empty set of corners, and so a full rectangle.
  FParent.setMask(CalculerMasque(FParent.size(), coins, GetRayonCourbure()));
}

bool TQoCustomArrondi::eventFilter(QObject*, QEvent* evenement) {
  if (evenement->type() == QEvent::ParentChange) {
    // Setting the flag to its own value fetches the value of the new ancestor if the control
    // follows. The Actualiser below is needed even if it does not, since it may have become a
    // window or ceased to be one.
    SetParentRayonCourbure(GetParentRayonCourbure());
    SetParentCoinsArrondis(GetParentCoinsArrondis());
    Actualiser();
  }
  if (evenement->type() == QEvent::Resize || evenement->type() == QEvent::WindowStateChange) Actualiser();
  return false;
}

void TQoCustomArrondi::AppliquerArrondis(QPainter& peintre, const QBrush& fond) const {
  const QRectF rect = FParent.rect();
  const int epaisseur = Epaisseur();
  // The inner radius is reduced by the border's width, so that both curves share a centre: 8 with
  // a border of 2 gives 6.
  const QPainterPath interieur = CalculerRegion(rect.adjusted(epaisseur, epaisseur, -epaisseur, -epaisseur),
                                                GetCoinsArrondis(), std::max(GetRayonCourbure() - epaisseur, 0));
  QPainterPath contour;  // a window's mask makes its outer edge
  if (FParent.isWindow()) {
    contour.addRect(rect);
  } else {
    contour = CalculerRegion(rect, GetCoinsArrondis(), GetRayonCourbure());
  }
  peintre.save();
  peintre.setRenderHint(QPainter::Antialiasing);
  peintre.fillPath(contour, fond);
  if (epaisseur > 0) {
    // A path fills by the odd-even rule by default, so adding the inner shape leaves only the ring
    // between the two.
    contour.addPath(interieur);
    peintre.fillPath(contour, EnQt(CouleurBordure.GetCouleur(FParent.isEnabled()), FParent.palette()));
  }
  peintre.restore();
}

QPainterPath TQoCustomArrondi::CalculerRegion(const QRectF& rect, TCoinsArrondis coins, double rayon) {
  using enum TCoinsArrondisKind;
  const double cote = std::min(rect.width(), rect.height());
  // A rectangle of 40 by 10 with radius 8 takes radius 10; the ellipse of 20 by 20 is then bounded
  // to 20 by 10, and the short sides become half ellipses.
  if (cote < 2 * rayon) rayon = cote;
  const QSizeF ellipse = QSizeF(2 * rayon, 2 * rayon).boundedTo(rect.size());
  QPainterPath region;
  // Qt counts angles anticlockwise from the right. Starting there, the corners must come in the
  // order below, as each takes the next 90 degrees, whether rounded or square.
  region.moveTo(rect.right(), rect.center().y());
  int angle = 0;
  const auto tourner = [&](TCoinsArrondisKind coin, QPointF sommet) {
    const QPointF origine(std::min(sommet.x(), rect.right() - ellipse.width()),
                          std::min(sommet.y(), rect.bottom() - ellipse.height()));
    coins.Contient(coin) && rayon > 0 ? region.arcTo({origine, ellipse}, angle, 90) : region.lineTo(sommet);
    angle += 90;
  };
  tourner(akHautDroit, rect.topRight());
  tourner(akHautGauche, rect.topLeft());
  tourner(akBasGauche, rect.bottomLeft());
  tourner(akBasDroit, rect.bottomRight());
  region.closeSubpath();
  return region;
}

QRegion TQoCustomArrondi::CalculerMasque(QSize taille, TCoinsArrondis coins, int rayon) {
  using enum TCoinsArrondisKind;
  // At most half of each side, so that opposite corners do not overlap.
  rayon = std::min({rayon, taille.width() / 2, taille.height() / 2});
  QRegion masque(QRect({}, taille));
  for (int y = 0; y < rayon; ++y) {
    // Measured from the arc's centre to the middle of the pixel row. With radius 8, the rows from
    // the edge inwards lose 5, 3, 2, 1, 1 and then 0 pixels.
    const double hauteur = rayon - y - 0.5;
    const int retrait = qRound(rayon - std::sqrt(rayon * rayon - hauteur * hauteur));
    for (const TCoinsArrondisKind coin : coins) {
      const bool gauche = coin == akHautGauche || coin == akBasGauche,
                 haut = coin == akHautGauche || coin == akHautDroit;
      masque -= QRect(gauche ? 0 : taille.width() - retrait, haut ? y : taille.height() - 1 - y, retrait, 1);
    }
  }
  return masque;
}
