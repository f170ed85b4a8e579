#pragma once

#include <QMenu>
#include <string_view>

#include "controles/peau/apparence_menu.h"
#include "controles/socle/evenement.h"

// A context menu, a local of whoever opens it.
class TQoPopupMenu : public QMenu, public ApparenceMenu {
 public:
  explicit TQoPopupMenu(QWidget* controle = nullptr) : QMenu(controle) {}

  // "-" is a separator; without a handler the item is a title. A sub-menu (`addMenu`) is filled by AjouterElement.
  QAction& Ajouter(std::string_view caption, TNotifyEvent surClic = {}, bool actif = true);
  // At a point of the screen. Returns when it has closed, and the handler of the chosen item has run.
  virtual void Popup(int x, int y);

  TNotifyEvent OnInitBeforePopup;
  TNotifyEvent OnPopupClosed;
  Qt::AlignmentFlag Alignment = Qt::AlignLeft;  // the edge of the menu that is at the point
  bool PositionnementLikeBarMenu = false;       // at the monitor's edge it slides along, without jumping aside

 protected:
  virtual void FaireApresFermeture() { Declencher(OnPopupClosed); }
  void resizeEvent(QResizeEvent* evenement) override;
};

// In the colours of the skin data of its control.
class TQoSkinPopupMenu : public TQoPopupMenu {
 public:
  explicit TQoSkinPopupMenu(QWidget* controle = nullptr);
  void Popup(int x, int y) override;
};

QAction& AjouterElement(QMenu& menu, std::string_view caption, TNotifyEvent surClic = {}, bool actif = true);

class TMenuUtilitaires {
 public:
  TMenuUtilitaires() = delete;

  // 0 when no item is visible.
  static int GetFirstVisibleMenuIndex(const QMenu& menu);
  static int GetLastVisibleMenuIndex(const QMenu& menu);
  static bool IsLastMenuVisible(const QMenu& menu, const QAction& element);
};
