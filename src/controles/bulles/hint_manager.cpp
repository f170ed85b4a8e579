/*
 * Watches the application's events and shows each control's tool tip in a hint window of its own.
 * A tool tip event picks the class, then measures, places and shows the hint, and the manager
 * keeps both hint and control until the timer, an input event or the control itself ends it.
 */
#include "controles/bulles/hint_manager.h"

#include <QCoreApplication>
#include <QHelpEvent>

#include "controles/liste/string_list.h"

namespace {

constexpr std::chrono::seconds kDureeDuHint(10);
constexpr QPoint kSousLePointeur(0, 20);

bool QuitteLeControle(const QEvent& evenement) {
  return evenement.type() == QEvent::Leave || evenement.type() == QEvent::Hide ||
         evenement.type() == QEvent::ToolTipChange;
}

}  // namespace

THintManager::THintManager() {
  FFin.setSingleShot(true);
  connect(&FFin, &QTimer::timeout, this, [this] { Cacher(); });
}

void THintManager::AjouterAssociationObjetHint(const QObject& objet, THintWindowClass classe) {
  // Only a new entry needs the connection; an object already known just changes class.
  if (!FAssociationObjetHint.insert_or_assign(&objet, classe).second) return;
  // The pointer serves as a key only, since the object is already being destroyed.
  connect(&objet, &QObject::destroyed, this, [this](const QObject* detruit) { FAssociationObjetHint.erase(detruit); });
}

THintWindowClass THintManager::ClassePour(const QWidget& controle) const {
  if (const auto propre = FAssociationObjetHint.find(&controle); propre != FAssociationObjetHint.end())
    return propre->second;
  const auto deSaClasse = AssociationClasseHint.find(typeid(controle));
  return deSaClasse == AssociationClasseHint.end() ? DefautTypeHint : deSaClasse->second;
}

void THintManager::OnShowHint(QWidget& controle, QPoint pointeur) {
  const std::string texte = DepuisQt(controle.toolTip());
  // A control whose hint is up keeps it, and its ten seconds do not start again.
  if (texte.empty() || (FHint && FControle == &controle)) return;
  Cacher();
  std::unique_ptr<TQoHint> hint = ClassePour(controle)();
  const QSize taille = hint->CalcHintRect(MoniteurProcheDe(pointeur).width() / 2, texte);
  hint->ActivateHintData({pointeur + kSousLePointeur, taille}, texte, {HintPropriete, controle});
  FHint = std::move(hint);
  FControle = &controle;
  FFin.start(kDureeDuHint);
}

void THintManager::Cacher() {
  FFin.stop();
  // The pointer is null before the window dies, so events sent by its end find no hint in the
  // filter.
  FHint.reset();
}

bool THintManager::eventFilter(QObject* objet, QEvent* evenement) {
  if (FHint && objet != FHint.get() && objet->isWidgetType()) {
    // A control that has died leaves a null pointer, and the next event of another widget takes
    // its hint down.
    if (!FControle || FHint->IsHintMsg(*evenement) || (objet == FControle && QuitteLeControle(*evenement))) Cacher();
  }
  if (evenement->type() != QEvent::ToolTip || !objet->isWidgetType()) return false;
  auto& controle = static_cast<QWidget&>(*objet);
  if (controle.toolTip().isEmpty()) return false;  // Qt asks its parent next
  OnShowHint(controle, static_cast<QHelpEvent*>(evenement)->globalPos());
  evenement->accept();
  // Stopping the event here keeps Qt from showing its own tip.
  return true;
}

void InstallerGestionBulles(THintManager& manager) {
  manager.DefautTypeHint = ClasseDeHint<TQoHintBulle>;
  manager.AssociationClasseHint[typeid(TKrTStringList)] = ClasseDeHint<TQoHintArrondiBlanc>;
  // The application object must exist by now.
  QCoreApplication::instance()->installEventFilter(&manager);
}
