#pragma once

#include <QPointer>
#include <QTimer>
#include <map>
#include <memory>
#include <typeindex>

#include "controles/bulles/hint_window.h"

using THintWindowClass = std::unique_ptr<TQoHint> (*)();
template <typename Hint>
std::unique_ptr<TQoHint> ClasseDeHint() {
  return std::make_unique<Hint>();
}

// Once installed it shows every control's `toolTip`, as plain text, in a window of the class chosen for that control.
// It must go before the desktop does.
class THintManager : public QObject {
 public:
  THintManager();
  ~THintManager() override { Cacher(); }

  THintWindowClass DefautTypeHint = ClasseDeHint<TQoHint>;
  std::map<std::type_index, THintWindowClass> AssociationClasseHint;  // exact classes: a derived one does not inherit
  TQoHintProprietes HintPropriete;
  void AjouterAssociationObjetHint(const QObject& objet, THintWindowClass classe);  // comes before its class's
  void SupprimerAssociationObjetHint(const QObject& objet) { FAssociationObjetHint.erase(&objet); }

  void OnShowHint(QWidget& controle, QPoint pointeur);
  TQoHint* HintAffiche() const { return FHint.get(); }  // null when none is

 private:
  bool eventFilter(QObject* objet, QEvent* evenement) override;
  THintWindowClass ClassePour(const QWidget& controle) const;
  void Cacher();

  std::map<const QObject*, THintWindowClass> FAssociationObjetHint;
  std::unique_ptr<TQoHint> FHint;
  QPointer<QWidget> FControle;
  QTimer FFin;
};

// Balloons everywhere, white rounded hints over string lists; Qt's own tool tips show no more.
void InstallerGestionBulles(THintManager& manager);
