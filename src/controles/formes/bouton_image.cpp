/*
 * Draws a flat button from a strip of images and lets buttons of one parent act as a group. The
 * enabled state, the hover flag and Qt's pressed and checked flags select an image number, and
 * painting cuts that image from the strip, tints it and lays the text over it. Down is Qt's
 * checked state, so a group index other than 0 must be set before SetDown can have an effect.
 */
#include "controles/formes/bouton_image.h"

#include <QMouseEvent>

#include "controles/peau/dessins.h"
#include "controles/peau/images.h"
#include "controles/peau/utilitaires_affichage.h"
#include "controles/socle/parente.h"

TQoFlatBoutonImage::TQoFlatBoutonImage(QWidget* parent) : QAbstractButton(parent) {
  setFocusPolicy(Qt::NoFocus);  // else Qt takes the focus of a control that goes away to the window's cross
  setForegroundRole(QPalette::WindowText);
  resize(20, 20);
  connect(this, &QAbstractButton::clicked, this, [this] { Declencher(OnClick); });
}

void TQoFlatBoutonImage::SetGraphic(QImage bande) {
  FBitmap = std::move(bande);
  resize(sizeHint());
  updateGeometry();
  update();
}

void TQoFlatBoutonImage::AffecterGlyphDepuisRessourcePng(std::string_view nom) {
  SetGraphic(ChargerGraphiqueRessource(ClasseGraphique::TQoPngImage, nom));
}

void TQoFlatBoutonImage::AffecterGlyphDepuisRessourceBmp(std::string_view nom) {
  SetGraphic(ChargerGraphiqueRessource(ClasseGraphique::TBitmap, nom));
}

// A strip 120 wide in logical pixels, with six images, gives a button 20 wide. Without a strip the
// present size stands, so clearing the picture does not collapse the button.
QSize TQoFlatBoutonImage::sizeHint() const {
  const QSize bande = FBitmap.deviceIndependentSize().toSize();
  return FBitmap.isNull() ? size() : QSize(bande.width() / kImagesParBande, bande.height());
}

int TQoFlatBoutonImage::NumeroImage() const {
  if (!isEnabled()) return 1;
  // Down is tested before pressed, so a button that is already down keeps image 3 or 5 while the
  // mouse holds it.
  if (GetDown()) return FMouseOn ? 5 : 3;
  return isDown() ? 2 : FMouseOn ? 4 : 0;
}

QImage TQoFlatBoutonImage::BitmapActif() const {
  if (FBitmap.isNull()) return {};
  const QImage image = ImageDeBande(FBitmap, NumeroImage(), kImagesParBande);
  return ALEncre(Transparent ? AvecTransparence(image, TransparentColor) : image, EnQt(GetFont(*this).Color));
}

void TQoFlatBoutonImage::SetGroupIndex(int groupe) {
  FGroupIndex = groupe;
  setCheckable(groupe != 0);
}

void TQoFlatBoutonImage::SetDown(bool enfonce) {
  setChecked(enfonce);
  if (GetDown()) AvertirGroupe();
}

void TQoFlatBoutonImage::SetAllowAllUp(bool permis) {
  if (std::exchange(FAllowAllUp, permis) != permis) AvertirGroupe();
}

void TQoFlatBoutonImage::AvertirGroupe() {
  for (TQoFlatBoutonImage* frere : Freres(*this)) {
    if (FGroupIndex == 0 || frere->FGroupIndex != FGroupIndex) continue;
    if (GetDown()) frere->setChecked(false);
    // The field is written directly, since SetAllowAllUp would make the sibling notify the group
    // in its turn.
    frere->FAllowAllUp = FAllowAllUp;
  }
}

void TQoFlatBoutonImage::SetMouseOn(bool survole) {
  FMouseOn = survole;
  update();
}

void TQoFlatBoutonImage::enterEvent(QEnterEvent*) {
  SetMouseOn(true);
  Declencher(OnMouseEnter);
}

void TQoFlatBoutonImage::leaveEvent(QEvent*) {
  SetMouseOn(false);
  Declencher(OnMouseLeave);
}

void TQoFlatBoutonImage::mousePressEvent(QMouseEvent* evenement) {
  // Dropping the hover here means that after the release the button shows 0, or 3 if it went down,
  // until the pointer enters again.
  if (evenement->button() == Qt::LeftButton && !GetDown()) SetMouseOn(false);
  QAbstractButton::mousePressEvent(evenement);
  Declencher(OnMouseDown, *evenement);
}

void TQoFlatBoutonImage::paintEvent(QPaintEvent*) {
  if (FBitmap.isNull()) return;
  TCanvas canvas(*this);
  canvas.Draw(0, 0, BitmapActif());
  TQoEcrireTexte::AfficherChaineDansCanvas(canvas, CaptionRect.EstVide() ? DepuisQt(rect()) : CaptionRect,
                                           DepuisQt(text()), Qt::AlignCenter);
}
