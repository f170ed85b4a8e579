/*
 * Runs a frameless dialog that draws its own border, lays out a title band above a client area,
 * and does the moving and resizing that a desktop frame would do. Disposer derives the layout from
 * the border width and the band's height, and the band reports a change of height so that the
 * window can follow. The cross, Escape and dialog results end in FermerAvec, which asks, records
 * the result, hides the window and then notifies. Afficher reads that result once the modal
 * display is over.
 */
#include "controles/formes/forme_arrondie.h"

#include <QKeyEvent>
#include <QPainter>
#include <QScreen>
#include <QScrollArea>
#include <QStyle>
#include <QWindow>
#include <cmath>

#include "controles/bulles/placement.h"
#include "controles/formes/skin_panel_titre.h"
#include "controles/peau/skin_data.h"
#include "controles/socle/bureau.h"
#include "controles/socle/parente.h"

namespace {

constexpr int kHauteurBandeau = 34;
constexpr int kLargeurBord = 6;
constexpr int kCotePoignee = 16;

}  // namespace

TQoCustomFormArrondie::TQoCustomFormArrondie(QWidget* proprietaire)
    : TQoCustomFormArrondie(proprietaire, new TQoPanelTitre) {
  SetFont(*FTitre, {.Size = 9, .Color = clWhite, .Style = kGras});
}

TQoCustomFormArrondie::TQoCustomFormArrondie(QWidget* proprietaire, TQoCustomPanelTitre* titre)
    : AvecArrondi(proprietaire), FTitre(titre), FClient(new TQoCustomPanelArrondi(this)), FZoneClient(FClient) {
  setWindowFlags((proprietaire ? Qt::Dialog : Qt::Window) | Qt::FramelessWindowHint);
  setAttribute(Qt::WA_Hover);
  Arrondi().Fixer(8, kCoinsMaison);
  Arrondi().SetBordure(true);
  PrendreCouleurs(kJeuxCouleurs[0]);

  FTitre->setParent(this);
  FTitre->SetDegrade(false);
  FTitre->SetVertAutoSize(true, kHauteurBandeau);
  FTitre->SetVerticalAlignment(Qt::AlignVCenter);
  FTitre->SetBouton(BoutonTitre::Fermer, true);
  FTitre->OnFermerClick = [this] { BoutonFermerClick(); };
  FTitre->OnMaximiserClick = [this] { BasculerTaille(); };
  FTitre->OnReduireClick = [this] { showMinimized(); };
  FTitre->OnAideClick = [this] { Declencher(OnBoutonAideTitreClick); };
  FTitre->OnConfigurationClick = [this] { Declencher(OnBoutonConfigutationTitreClick); };
  // When the title wraps and the band goes from 34 to 50, the window grows by 16 and the client
  // area keeps its height. A maximized window cannot grow, so there the client area gives way.
  // This is set after SetVertAutoSize above, so the band's first height does not alter the window.
  FTitre->SurHauteurChange = [this](int ancienne, int nouvelle) {
    if (FTitreVisible && !isMaximized()) resize(width(), height() + nouvelle - ancienne);
    Disposer();
  };
  resize(424, 211);
  // A hidden window gets no resize event until it is shown, so the first layout is made by hand.
  // The qualified name states that no override of a derived class can run from here.
  TQoCustomFormArrondie::Disposer();
}

TQoCustomFormArrondie* TQoCustomFormArrondie::GetFormParent(const QWidget* controle) {
  return Ancetre<TQoCustomFormArrondie>(controle);
}

void TQoCustomFormArrondie::PrendreCouleurs(const TJeuxCouleurs& jeu) {
  SetColor(jeu.CouleurLight);
  Arrondi().CouleurBordure.SetCouleur(true, jeu.CouleurFoncee);
}

// With a border width of 4 and a band of 34, the client area starts 38 pixels down and 4 from the
// other sides.
QMargins TQoCustomFormArrondie::MargesClient() const {
  return {FBorderWidth, FBorderWidth + (FTitreVisible ? FTitre->height() : 0), FBorderWidth, FBorderWidth};
}

void TQoCustomFormArrondie::Disposer() {
  const int bordure = Arrondi().Epaisseur();
  const TCoinsArrondis bas{TCoinsArrondisKind::akBasGauche, TCoinsArrondisKind::akBasDroit};
  // The band lies inside the border, so its corners take a smaller radius to run parallel to the
  // outer ones: 8 with a thickness of 1 gives 7. Its lower corners stay square, as the client area
  // follows below.
  FTitre->Arrondi().Fixer(std::max(Arrondi().GetRayonCourbure() - bordure, 0), Arrondi().GetCoinsArrondis() - bas);
  FTitre->setGeometry(bordure, bordure, width() - 2 * bordure, FTitre->height());
  // Needed even when the geometry is unchanged, since Qt then sends the band no resize event. It
  // must precede the next line, whose margins read the band's final height.
  FTitre->Disposer();
  FZoneClient->setGeometry(rect() - MargesClient());
}

void TQoCustomFormArrondie::SetClientSize(QSize taille) {
  // With margins of 4, and 38 at the top, a client area of 400 by 200 makes a window of 408 by
  // 242. If the new width wraps the title differently, SurHauteurChange corrects the height.
  resize(taille.grownBy(MargesClient()));
  Disposer();
}

void TQoCustomFormArrondie::SetColor(TColor couleur) {
  FColor = couleur;
  update();
}

void TQoCustomFormArrondie::SetBorderWidth(int largeur) {
  // With a border of 1 and a radius of 8, the minimum is 1 + 2 = 3, as 2.4 rounds to 2; asking for
  // 2 therefore gives 3.
  const int minimum =
      Arrondi().GetLargeurBordure() + static_cast<int>(std::lrint(Arrondi().GetRayonCourbure() * 3 / 10.0));
  FBorderWidth = std::max(largeur, minimum);
  Disposer();
}

void TQoCustomFormArrondie::GererLimitesResolutionsEcran() {
  setMaximumSize(screen()->size());
  // The client is wrapped once only. The scroll area then owns it, but FClient still points to it,
  // so Client() remains valid.
  if (FZoneClient != FClient) return;
  auto* defilement = new QScrollArea(this);
  defilement->setFrameShape(QFrame::NoFrame);
  defilement->setFocusPolicy(Qt::NoFocus);
  defilement->setWidgetResizable(true);
  defilement->setWidget(FClient);
  FZoneClient = defilement;
  Disposer();
  defilement->show();
}

void TQoCustomFormArrondie::SetCaption(std::string_view titre) {
  setWindowTitle(EnQt(titre));
  FTitre->SetCaption(titre);
}

void TQoCustomFormArrondie::SetAvecTitre(bool visible) {
  // Read before the flag changes, because the margins depend on it.
  const QSize client = GetClientSize();
  FTitreVisible = visible;
  FTitre->setVisible(visible);
  SetClientSize(client);
}

void TQoCustomFormArrondie::SetDblClickTitreMaximiser(bool maximiser) {
  // The handler is copied as it stands, so a later change of OnMaximiserClick does not reach the
  // double click.
  FTitre->OnDblClick = maximiser ? FTitre->OnMaximiserClick : nullptr;
}

void TQoCustomFormArrondie::BasculerTaille() {
  Declencher(OnBoutonMaximiserTitreClick);
  isMaximized() || isMinimized() ? showNormal() : showMaximized();
}

TModalResult TQoCustomFormArrondie::Afficher() {
  // Else the result of an earlier display could be taken for this one.
  setResult(mrNone);
  Bureau::Courant().AfficherModale(*this);
  return result() == mrNone ? mrCancel : result();
}

bool TQoCustomFormArrondie::FermerAvec(TModalResult resultat) {
  // A refusal leaves the window and its result untouched. The result is stored before hiding, so
  // that it is there when the modal display ends, and OnClose runs with the window already hidden.
  if (OnCloseQuery && !OnCloseQuery()) return false;
  setResult(resultat);
  hide();
  Declencher(OnClose);
  return true;
}

void TQoCustomFormArrondie::BoutonFermerClick() {
  Declencher(OnBoutonFermerTitreClick);
  Close();
}

void TQoCustomFormArrondie::closeEvent(QCloseEvent* evenement) {
  // FermerAvec does the hiding, so Qt must not close the window itself. QWidget::close() therefore
  // returns false even when the window has gone.
  evenement->ignore();
  BoutonFermerClick();
}

// Only when no control wanted the key: an open entry, menu or drop-down comes first.
void TQoCustomFormArrondie::keyPressEvent(QKeyEvent* evenement) {
  if (!evenement->matches(QKeySequence::Cancel)) return QDialog::keyPressEvent(evenement);
  TQobsSkinButton* annulation = nullptr;
  PourLesPremiersDescendants<TQobsSkinButton>(*this, [&](TQobsSkinButton& bouton) {
    // There is no early exit: if several buttons qualify, the last one visited is clicked. Such a
    // button answers Escape even when FermerParEchap is false.
    if (bouton.Cancel && bouton.GetCanFocused() && bouton.isVisible() && bouton.isEnabled()) annulation = &bouton;
  });
  if (annulation) return annulation->click();
  if (FermerParEchap) reject();
}

Qt::Edges TQoCustomFormArrondie::BordsSousPoint(QPoint point) const {
  if (!Resizeable || isMaximized()) return {};
  // The corner grip is deeper than the edges and is tested first: in a window of 424 by 211, the
  // point (410, 200) moves both the right and the bottom edge.
  if (point.x() >= width() - kCotePoignee && point.y() >= height() - kCotePoignee)
    return Qt::RightEdge | Qt::BottomEdge;
  Qt::Edges bords;
  bords.setFlag(Qt::LeftEdge, point.x() < kLargeurBord);
  bords.setFlag(Qt::TopEdge, point.y() < kLargeurBord);
  bords.setFlag(Qt::RightEdge, point.x() >= width() - kLargeurBord);
  bords.setFlag(Qt::BottomEdge, point.y() >= height() - kLargeurBord);
  return bords;
}

void TQoCustomFormArrondie::mousePressEvent(QMouseEvent* evenement) {
  if (evenement->button() != Qt::LeftButton || !windowHandle()) return;
  const Qt::Edges bords = BordsSousPoint(evenement->pos());
  // Edges win over the band, so a press on its topmost pixels resizes instead of moving.
  FPrise = !bords && EstPoignee(evenement->pos());
  if (bords) windowHandle()->startSystemResize(bords);
}

// Not at the press: the desktop would keep the second click of a double one for itself.
void TQoCustomFormArrondie::mouseMoveEvent(QMouseEvent* evenement) {
  if (std::exchange(FPrise, false) && evenement->buttons().testFlag(Qt::LeftButton)) windowHandle()->startSystemMove();
}

void TQoCustomFormArrondie::ChoisirCurseur(QPoint point) {
  const Qt::Edges bords = BordsSousPoint(point);
  const bool horizontal = bords.testAnyFlags(Qt::LeftEdge | Qt::RightEdge);
  const bool vertical = bords.testAnyFlags(Qt::TopEdge | Qt::BottomEdge);
  if (horizontal && vertical) {
    // Left and top are both set at the upper left and both clear at the lower right, which share
    // one diagonal; the other two corners differ.
    setCursor(bords.testFlag(Qt::LeftEdge) == bords.testFlag(Qt::TopEdge) ? Qt::SizeFDiagCursor : Qt::SizeBDiagCursor);
  } else if (bords) {
    setCursor(horizontal ? Qt::SizeHorCursor : Qt::SizeVerCursor);
  } else if (testAttribute(Qt::WA_SetCursor)) {
    unsetCursor();
  }
}

// In the middle of its owner, or of the window in use, and no larger than the monitor. Qt's own way leaves room for a
// frame, which none of them has.
void TQoCustomFormArrondie::SePlacer() {
  const QWidget* const appui = parentWidget() ? parentWidget()->window() : QApplication::activeWindow();
  const QRect moniteur = MoniteurProcheDe(appui ? appui->geometry().center() : QCursor::pos());
  const QRect autour = appui ? appui->geometry() : moniteur;
  if (Resizeable) resize(size().boundedTo(moniteur.size()));
  move(RamenerDans(QStyle::alignedRect(Qt::LeftToRight, Qt::AlignCenter, size(), autour), moniteur).topLeft());
}

// Size and place are settled before the desktop hears of the window. Qt would move it just after, and may then believe
// it to be in the corner of the screen, where all its menus would open.
void TQoCustomFormArrondie::setVisible(bool visible) {
  if (visible && !isVisible()) {
    ensurePolished();
    // Polishing comes first because fonts and style affect the size hint. A scroll area has no
    // layout of its own, so a scrolled window gets no such minimum.
    if (Resizeable && FZoneClient->layout()) setMinimumSize(FZoneClient->minimumSizeHint().grownBy(MargesClient()));
    // SePlacer's own move sets WA_Moved, so a window shown again stays where it was left.
    if (!testAttribute(Qt::WA_Moved) && !isMaximized()) SePlacer();
  }
  QDialog::setVisible(visible);
}

bool TQoCustomFormArrondie::event(QEvent* evenement) {
  if (evenement->type() == QEvent::HoverMove)
    ChoisirCurseur(static_cast<QHoverEvent*>(evenement)->position().toPoint());
  if (evenement->type() == QEvent::MouseButtonRelease) FPrise = false;
  if (evenement->type() == QEvent::WindowStateChange) FTitre->SetVisibiliteMaximiser(!isMaximized());
  if (evenement->type() == QEvent::ActivationChange) {
    if (auto* titre = dynamic_cast<TQoSkinPanelTitreDlg*>(FTitre)) titre->SetActive(isActiveWindow());
  }
  return QDialog::event(evenement);
}

void TQoCustomFormArrondie::paintEvent(QPaintEvent*) {
  QPainter peintre(this);
  Arrondi().AppliquerArrondis(peintre, EnQt(FColor, palette()));
  // Else the background would show in the seam between the band's corner and the border.
  if (FTitreVisible && Arrondi().GetBordure()) {
    peintre.fillRect(FTitre->geometry(), EnQt(Arrondi().CouleurBordure.GetCouleur(isEnabled()), palette()));
  }
}

// The band passed here is of the type that event() looks for, so the title follows the window's
// activation.
TQoSkinFormArrondie::TQoSkinFormArrondie(QWidget* proprietaire, std::string_view titre, TQobsSkinData* skinData,
                                         QImage image)
    : AvecSkin(proprietaire, new TQoSkinPanelTitreDlg) {
  SetCaption(titre);
  Titre().SetImage(std::move(image));
  QoSkinInformations().SetQoSkinData(skinData);
}

void TQoSkinFormArrondie::AppliquerSkin(TQobsSkinData& skinData) {
  PrendreCouleurs(skinData.GetSkinJeuxCouleurs());
  // Raised after the colours are set, so a handler can replace them.
  Declencher(OnPostInitSkinData, skinData);
}
