/*
 * Draws a container's frame, fill and caption, and keeps its children clear of the frame. SetBord
 * stores the frame and turns its total width into contents margins; paintEvent takes the same
 * layers off the rectangle, from the outside in, so both have to count alike. Changes of size,
 * enabled state and parameter are passed on to the children.
 */
#include "controles/liste/panel.h"

#include <QLayout>
#include <QResizeEvent>

#include "controles/socle/canvas.h"
#include "controles/socle/parente.h"

namespace {

constexpr int kLongueurCaption = 255;

// Draws it just inside the rectangle, which shrinks by as much.
void Encadrer(TCanvas& canvas, TRect& rect, TColor hautGauche, TColor basDroite, int epaisseur) {
  // One ring of one pixel per turn. The top and left strokes stop a pixel short, so the top right
  // and bottom left corners keep `basDroite`.
  for (int i = 0; i < epaisseur; ++i) {
    canvas.Brush.Color = basDroite;
    canvas.FrameRect(rect);
    canvas.Brush.Color = hautGauche;
    canvas.FillRect({rect.Left, rect.Top, rect.Right - 1, rect.Top + 1});
    canvas.FillRect({rect.Left, rect.Top, rect.Left + 1, rect.Bottom - 1});
    rect = {rect.Left + 1, rect.Top + 1, rect.Right - 1, rect.Bottom - 1};
  }
}

void Biseauter(TCanvas& canvas, TRect& rect, TBevelCut coupe, TColor lumiere, TColor ombre, int epaisseur) {
  if (coupe == TBevelCut::bvLowered) std::swap(lumiere, ombre);
  // bvSpace is drawn like bvRaised; only bvNone leaves the rectangle as it was.
  if (coupe != TBevelCut::bvNone) Encadrer(canvas, rect, lumiere, ombre, epaisseur);
}

}  // namespace

TKrTPanel::TKrTPanel(QWidget* parent) : QWidget(parent) {
  resize(185, 41);
  // FBord holds these values already: the call is for the margins, 1 pixel on each side.
  SetBord({});
}

void TKrTPanel::SetBord(const BordDePanel& bord) {
  FBord = bord;
  setContentsMargins(QMargins() + LargeurBord());
  update();
}

int TKrTPanel::LargeurBord() const {
  // Two bevels of 2, a border of 3 and a single line give 3 + 4 + 1 = 8.
  const int biseaux = (FBord.BevelOuter != TBevelCut::bvNone) + (FBord.BevelInner != TBevelCut::bvNone);
  return FBord.BorderWidth + biseaux * FBord.BevelWidth + (FBord.BorderStyle == TBorderStyle::bsSingle);
}

void TKrTPanel::SetCaption(std::string texte) {
  FCaption = std::move(texte);
  setAccessibleName(EnQt(FCaption));
  update();
}

void TKrTPanel::SetParam(QSize param) {
  FParam = param;
  for (TKrTPanel* enfant : Enfants<TKrTPanel>(*this)) enfant->SetParam(param);
}

void TKrTPanel::InvalidateChilds() {
  for (QWidget* enfant : Enfants(*this)) enfant->update();
}

// Qt has laid the children out already: that is done again for what the first event changes.
void TKrTPanel::resizeEvent(QResizeEvent* evenement) {
  if (!evenement->oldSize().isValid()) return;  // the size that it was built with
  DoPreResize();
  // Lays out again only if something has invalidated the layout since.
  if (layout()) layout()->activate();
  DoPostResize();
}

void TKrTPanel::changeEvent(QEvent* evenement) {
  QWidget::changeEvent(evenement);
  if (evenement->type() != QEvent::EnabledChange) return;
  // Qt leaves a child that was disabled explicitly, as here, disabled when its parent comes back,
  // so this has to run both ways.
  for (QWidget* enfant : Enfants(*this)) enfant->setEnabled(isEnabled());
}

void TKrTPanel::paintEvent(QPaintEvent*) {
  TCanvas canvas(*this);
  TRect reste = DepuisQt(rect());
  if (FBord.BorderStyle == TBorderStyle::bsSingle) Encadrer(canvas, reste, clBtnShadow, clBtnShadow, 1);
  Biseauter(canvas, reste, FBord.BevelOuter, FBord.BevelOuterLightColor, FBord.BevelOuterShadowColor, FBord.BevelWidth);
  Encadrer(canvas, reste, Color, Color, FBord.BorderWidth);
  Biseauter(canvas, reste, FBord.BevelInner, FBord.BevelInnerLightColor, FBord.BevelInnerShadowColor, FBord.BevelWidth);
  canvas.Brush.Color = isEnabled() ? Color : DisabledColor.value_or(Color);
  canvas.FillRect(reste);
  const int format = Qt::TextSingleLine | Qt::TextExpandTabs | (AvecEtCommercial ? 0 : Qt::TextShowMnemonic);
  // Only the drawing is cut; the accessible name keeps the whole caption.
  canvas.DrawText(reste, DepuisQt(EnQt(FCaption).left(kLongueurCaption)),
                  format | static_cast<int>(Alignment | Qt::AlignVCenter));
}
