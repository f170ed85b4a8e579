#pragma once

#include <QPlainTextEdit>
#include <QPointer>

#include "controles/champs/panneaux.h"
#include "controles/socle/arrondi.h"

// Several lines of text. It has no scroll bar of its own: it drives the one that the window puts beside it.
class TQoSkinMemo : public AvecSkin<AvecArrondi<QPlainTextEdit>> {
 public:
  explicit TQoSkinMemo(QWidget* parent = nullptr);

  TQobsSkinScrollBar* GetVScrollBar() const { return FVScrollBar; }
  void SetVScrollBar(TQobsSkinScrollBar* ascenseur);  // shown only when it is needed; null: none
  TNotifyEvent OnChange;

 protected:
  bool event(QEvent* evenement) override;
  void wheelEvent(QWheelEvent* evenement) override;
  void contextMenuEvent(QContextMenuEvent* evenement) override;

 private:
  void MAJAscenseur();

  QPointer<TQobsSkinScrollBar> FVScrollBar;
  int FMolette = 0;  // what is left of a notch: touchpads send parts of one
  QObject FLiens;    // ends its connections before the members go: Qt still tells of changes while it destroys the text
};
