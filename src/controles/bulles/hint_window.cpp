/*
 * Measures, places, cuts and paints the hint windows. The caller first asks for the size, then
 * activates the hint with a rectangle of that size. The measure fixes the corner radius and the
 * placing fixes the pointer's side, and both the mask and the painting read them afterwards.
 */
#include "controles/bulles/hint_window.h"

#include <QEvent>
#include <algorithm>

#include "controles/socle/canvas.h"

namespace {

constexpr QMargins kMargesDuHint(3, 6, 3, 6);
constexpr int kRayonDuHint = 8;
constexpr int kLargeurDeBulle = 200;
constexpr int kPointeDeBulle = 10;

}  // namespace

TQoHint::TQoHint() : QWidget(nullptr, Qt::ToolTip | Qt::WindowTransparentForInput) {
  setAttribute(Qt::WA_TransparentForMouseEvents);
}

QSize TQoHint::CalcHintRect(int largeurMax, const std::string& hint) {
  // The height of 0 does not limit the text, only the width wraps it. A text of 100 by 15 gives
  // 106 by 27 with the margins.
  return fontMetrics().boundingRect({0, 0, largeurMax, 0}, Qt::TextWordWrap, EnQt(hint)).size().grownBy(kMargesDuHint);
}

void TQoHint::ActivateHintData(const QRect& rect, std::string hint, const TQoHintData& data) {
  FCaption = std::move(hint);
  // A copy, so the caller's properties need not outlive this call.
  FHintProprietes = data.Proprietes;
  setAccessibleName(EnQt(FCaption));
  // The place comes before the shape, which needs the final size and, for a balloon, the side of
  // its pointer.
  setGeometry(Placer(rect, data.HintControl));
  DecouperFenetre(*this, Forme());
  show();
}

bool TQoHint::IsHintMsg(const QEvent& evenement) const {
  switch (evenement.type()) {
    case QEvent::KeyPress:
    case QEvent::KeyRelease:
      return FHintProprietes.SensibleClavier;
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonRelease:
    case QEvent::MouseButtonDblClick:
    case QEvent::Wheel:
    case QEvent::WindowActivate:
    case QEvent::WindowDeactivate:
    case QEvent::Shortcut:
      return true;
    default:
      return false;
  }
}

QRect TQoHint::Placer(const QRect& rect, const QWidget&) { return RamenerDans(rect, MoniteurProcheDe(rect.topLeft())); }

QPainterPath TQoHint::Forme() const { return FormeDeBulle(size(), {}, 0, FRayonCourbure); }

void TQoHint::DessinerTexte(TCanvas& canvas) const { EcrireDans(canvas, rect(), Qt::AlignLeft); }

void TQoHint::EcrireDans(TCanvas& canvas, const QRect& corps, Qt::AlignmentFlag alignement) const {
  // Takes off what the measure added: with a radius of 8, a width of 122 leaves 122 - 6 - 16 = 100
  // for the text.
  const QRect place = corps - kMargesDuHint - QMargins(FRayonCourbure, 0, FRayonCourbure, 0);
  canvas.DrawText(DepuisQt(place), FCaption, alignement | Qt::TextWordWrap | Qt::TextDontClip);
}

void TQoHint::paintEvent(QPaintEvent*) {
  TCanvas canvas(*this);
  PeindreForme(canvas, Forme(), Fond(), palette().dark().color());
  DessinerTexte(canvas);
}

QSize TQoHintArrondi::CalcHintRect(int largeurMax, const std::string& hint) {
  const QSize taille = TQoHint::CalcHintRect(largeurMax, hint);
  // A small hint gets a smaller radius, never more than half a side. For 106 by 27 it is 8, and
  // the width becomes 122.
  FRayonCourbure = std::min({taille.width() / 2, taille.height() / 2, kRayonDuHint});
  return taille + QSize(2 * FRayonCourbure, 0);
}

QSize TQoHintBulle::CalcHintRect(int, const std::string& hint) {
  // The width asked for is ignored. The pointer adds 10 each way, so 122 by 27 becomes 132 by 37.
  return TQoHintArrondi::CalcHintRect(kLargeurDeBulle, hint) + QSize(kPointeDeBulle, kPointeDeBulle);
}

QRect TQoHintBulle::Placer(const QRect& rect, const QWidget& controle) {
  const QRect moniteur = MoniteurProcheDe(rect.topLeft());
  const PlaceDeBulle place = PositionnerBulle(rect, {controle.mapToGlobal(QPoint()), controle.size()}, moniteur);
  FPositionPointe = place.Pointe;
  // Pointing at the middle of the control may have pushed the balloon off the monitor.
  return RamenerDans(place.Rect, moniteur);
}

QPainterPath TQoHintBulle::Forme() const {
  return FormeDeBulle(size(), FPositionPointe, kPointeDeBulle, FRayonCourbure);
}

void TQoHintBulle::DessinerTexte(TCanvas& canvas) const {
  EcrireDans(canvas, CorpsDeBulle(size(), FPositionPointe, kPointeDeBulle), Qt::AlignLeft);
}
