#include "controles/socle/bureau.h"

#include <QAbstractEventDispatcher>
#include <QDeadlineTimer>
#include <QMouseEvent>
#include <QPointer>
#include <QWidget>
#include <QWindow>
#include <climits>
#include <clocale>

#include "application/dialogue.h"
#include "application/systeme/controleur_activite.h"
#include "controles/peau/style.h"
#include "controles/socle/conversions.h"
#include "fondation/resultats/resultat.h"

PreparatifsDuBureau::PreparatifsDuBureau()
    : FSignaux(FBouclePropre, [this] { FBouclePropre.Terminer(); }),
      FProgramme(CheminExecutable()),
      FArguments{FProgramme.data(), nullptr} {
  // With a single platform, a display that does not answer aborts the program.
  if (qEnvironmentVariableIsEmpty("QT_QPA_PLATFORM")) qputenv("QT_QPA_PLATFORM", "xcb;offscreen");
  QApplication::setDesktopSettingsAware(false);
}

Bureau::Bureau() : QApplication(FNombreArguments, FArguments) {
  std::setlocale(LC_ALL, "C");  // Qt has just taken the machine's
  QLocale::setDefault(QLocale(QLocale::French, QLocale::France));
  setQuitOnLastWindowClosed(false);
  setStartDragDistance(INT_MAX);  // else Qt drags a selected text by itself, in a loop of its own
  setStyle(new Style);
  setPalette(PaletteDe(kJeuxCouleurs[0]));
  setFont(EnQt(TFont()));
  FEcheance.setSingleShot(true);
  FEcheance.setTimerType(Qt::PreciseTimer);
  Rejoindre(FBouclePropre);
}

bool Bureau::AUnEcran() { return platformName() != "offscreen"; }

void Bureau::Rejoindre(Boucle& boucle) {
  if (FBoucle) FBoucle->Partager({});
  if (FBouclePropre.EstTerminee()) boucle.Terminer();
  FBoucle = &boucle;
  FReveil.emplace(boucle.Descripteur(), QSocketNotifier::Read);
  // A click during a wait for the main server would open a box on top of a visitor's request.
  boucle.Partager([this](int delai) { Tour(delai, !FBoucle->AccepteSaisie()); });
}

void Bureau::Tour(int delai, bool retenirSaisie) {
  // Clicks that were held stay so until something wakes the dispatcher.
  if (std::exchange(FSaisieRetenue, retenirSaisie) && !retenirSaisie) eventDispatcher()->wakeUp();
  QEventLoop::ProcessEventsFlags options;
  options.setFlag(QEventLoop::WaitForMoreEvents, delai != 0);
  options.setFlag(QEventLoop::ExcludeUserInputEvents, retenirSaisie);
  delai > 0 ? FEcheance.start(delai) : FEcheance.stop();
  processEvents(options);
  sendPostedEvents(nullptr, QEvent::DeferredDelete);  // Qt leaves that to its own loop
}

bool Bureau::AttendreFermeture(QWidget& fenetre) {
  const QPointer<QWidget> vivante(&fenetre);
  const bool fermee = FBoucle->AttendreUtilisateur([&] { return !vivante || !vivante->isVisible(); });
  if (vivante) vivante->hide();
  return fermee;
}

bool Bureau::AfficherModale(QWidget& fenetre) {
  fenetre.setWindowModality(Qt::ApplicationModal);
  fenetre.show();
  return AttendreFermeture(fenetre);
}

void Bureau::AfficherPendantTraitement(QWidget& fenetre) {
  fenetre.setWindowModality(Qt::ApplicationModal);
  const QDeadlineTimer limite(300);  // on another desktop it is never exposed
  const auto rattraperEcran = [&] {
    const QWindow* const cadre = fenetre.windowHandle();
    while (cadre && cadre->isExposed() != fenetre.isVisible() && !limite.hasExpired()) Tour(10, true);
  };
  rattraperEcran();  // it may have been hidden a moment ago
  fenetre.show();
  rattraperEcran();
  fenetre.repaint();
}

void Bureau::TraiterMessages() {
  FBoucle->Tourner(false);
  Tour(0, activeModalWidget() == nullptr && !FBoucle->AccepteSaisie());
}

bool Bureau::notify(QObject* destinataire, QEvent* evenement) {
  const bool peinture = evenement->type() == QEvent::Paint;
  if (evenement->isInputEvent() && Activite) SignalerActivite(*evenement);
  try {
    return QApplication::notify(destinataire, evenement);
  } catch (const std::exception& erreur) {
    ++FNombreErreurs;
    // A box would have the window painted again, which would throw again.
    SurErreur && !peinture ? SurErreur(erreur)
                           : TDialogueSansFenetre().Afficher(DepuisQt(applicationName()), TexteComplet(erreur));
    return true;
  }
}

void Bureau::SignalerActivite(const QEvent& evenement) {
  switch (evenement.type()) {
    case QEvent::KeyPress:
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonDblClick:
    case QEvent::Wheel:
      return Activite->SignalerAction();
    case QEvent::MouseMove: {
      const QPoint point = static_cast<const QMouseEvent&>(evenement).globalPosition().toPoint();
      return Activite->SignalerSouris(point.x(), point.y(), activeWindow() != nullptr);
    }
    default:
      return;
  }
}
