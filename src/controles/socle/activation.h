#pragma once

#include <QObject>
#include <span>

#include "controles/socle/evenement.h"

// Gives all the descendants of a container its enabled state. Qt alone would not enable again one that was disabled by
// itself before.
class TQoTransmetteurActivation : private QObject {
 public:
  explicit TQoTransmetteurActivation(QWidget& parent);

  TNotifyEvent SurActivation;  // the container has been enabled

  void MAJActivationDesDescandants(bool activation);
  // Not inside a descendant that has a forwarder of its own. `epargnes` are children of the control.
  static void TransmettreActivation(const QWidget& controle, bool activation, std::span<QWidget* const> epargnes = {});

 private:
  bool eventFilter(QObject* objet, QEvent* evenement) override;

  QWidget& FParent;
};

class ITransmetteurActivation {
 public:
  virtual TQoTransmetteurActivation& TransmetteurActivation() = 0;

 protected:
  ~ITransmetteurActivation() = default;
};
