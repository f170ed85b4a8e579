/*
 * Listens to the container's enabled state and, when it changes, sets the same state on the
 * widgets below it, then raises SurActivation if it was enabled.
 */
#include "controles/socle/activation.h"

#include <QEvent>
#include <algorithm>

#include "controles/socle/parente.h"

TQoTransmetteurActivation::TQoTransmetteurActivation(QWidget& parent) : FParent(parent) {
  parent.installEventFilter(this);
}

void TQoTransmetteurActivation::MAJActivationDesDescandants(bool activation) {
  TransmettreActivation(FParent, activation);
  if (activation) Declencher(SurActivation);
  FParent.update();
}

void TQoTransmetteurActivation::TransmettreActivation(const QWidget& controle, bool activation,
                                                      std::span<QWidget* const> epargnes) {
  for (QWidget* enfant : Enfants(controle)) {
    // Spares only children at this level: the recursive call does not pass the list on.
    if (std::ranges::find(epargnes, enfant) != epargnes.end()) continue;
    enfant->setEnabled(activation);
    // Such a child receives its own EnabledChange, and its own forwarder takes over from there.
    if (!dynamic_cast<ITransmetteurActivation*>(enfant)) TransmettreActivation(*enfant, activation);
  }
}

bool TQoTransmetteurActivation::eventFilter(QObject*, QEvent* evenement) {
  if (evenement->type() == QEvent::EnabledChange) MAJActivationDesDescandants(FParent.isEnabled());
  return false;
}
