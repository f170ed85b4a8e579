/*
 * A text editor of several lines that shows its scroll position on a bar outside itself. Its own
 * vertical bar is hidden but still holds the true position. MAJAscenseur copies range, page and
 * value to the outside bar, whose OnChange writes the user's scrolling back. That handler is held
 * empty during the copy, so that the copy is not sent back.
 */
#include "controles/champs/memo.h"

#include <QPainter>
#include <QWheelEvent>

#include "controles/champs/menu_edition.h"
#include "controles/peau/traits.h"
#include "plateforme/valeur_provisoire.h"

TQoSkinMemo::TQoSkinMemo(QWidget* parent) : AvecSkin(parent) {
  setFrameShape(NoFrame);
  // Leaves a rim around the text widget, where event() paints the border and the focus frame.
  setViewportMargins(3, 2, 3, 2);
  setVerticalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
  setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
  setTabChangesFocus(true);
  Arrondi().Fixer(2, kTousLesCoins);
  Arrondi().SetBordure(true);
  Arrondi().SetLargeurBordure(1);
  connect(verticalScrollBar(), &QScrollBar::rangeChanged, &FLiens, [this] { MAJAscenseur(); });
  connect(verticalScrollBar(), &QScrollBar::valueChanged, &FLiens, [this] { MAJAscenseur(); });
  // Qt keeps the bar silent when it scrolls by itself, to show the cursor.
  connect(this, &QPlainTextEdit::updateRequest, &FLiens, [this](const QRect&, int defilement) {
    if (defilement != 0) MAJAscenseur();
  });
  connect(this, &QPlainTextEdit::textChanged, &FLiens, [this] {
    MAJAscenseur();
    Declencher(OnChange);
  });
}

void TQoSkinMemo::SetVScrollBar(TQobsSkinScrollBar* ascenseur) {
  // Otherwise the former bar would go on scrolling this memo.
  if (FVScrollBar) FVScrollBar->OnChange = {};
  FVScrollBar = ascenseur;
  if (!ascenseur) return;
  // The bar may outlive the memo, hence the QPointer. The bar itself is held by a plain pointer,
  // as the handler belongs to it.
  ascenseur->OnChange = [memo = QPointer(this), ascenseur] {
    if (memo) memo->verticalScrollBar()->setValue(ascenseur->value());
  };
  MAJAscenseur();
}

void TQoSkinMemo::MAJAscenseur() {
  if (!FVScrollBar) return;
  const QScrollBar& cache = *verticalScrollBar();
  const ValeurProvisoire<TNotifyEvent> silence(FVScrollBar->OnChange, {});
  // The range comes before the value, which Qt would otherwise clamp to the old range.
  FVScrollBar->setRange(0, cache.maximum());
  FVScrollBar->setPageStep(cache.pageStep());
  FVScrollBar->setValue(cache.value());
  FVScrollBar->setVisible(!isHidden() && cache.maximum() > 0);
}

bool TQoSkinMemo::event(QEvent* evenement) {
  switch (evenement->type()) {
    case QEvent::Paint: {  // around the text, which has a widget of its own
      QPainter peintre(this);
      Arrondi().AppliquerArrondis(peintre, palette().base());
      if (hasFocus()) DessinerBoite(peintre, rect(), Qt::transparent, palette().highlight().color(), 2);
      return true;
    }
    case QEvent::ShowToParent:
    case QEvent::HideToParent:
      MAJAscenseur();
      [[fallthrough]];
    default:
      return QPlainTextEdit::event(evenement);
  }
}

void TQoSkinMemo::wheelEvent(QWheelEvent* evenement) {
  FMolette += evenement->angleDelta().y();
  // Only whole notches of 120 move the bar, by one line each. Two moves of 60 give 0 and then 1;
  // the remainder keeps its sign, so scrolling down works alike.
  verticalScrollBar()->setValue(verticalScrollBar()->value() - FMolette / QWheelEvent::DefaultDeltasPerStep);
  FMolette %= QWheelEvent::DefaultDeltasPerStep;
}

void TQoSkinMemo::contextMenuEvent(QContextMenuEvent* evenement) { AfficherMenuEdition(*this, *evenement); }
