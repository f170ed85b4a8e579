#pragma once

#include <functional>

#include "application/dialogue.h"
#include "fondation/objets/multicast_event.h"
#include "plateforme/types.h"

// The timetable base that everybody reads, as a whole.
class IBaseCourante {
 public:
  virtual ~IBaseCourante() = default;
  virtual bool EstChargee() const = 0;
  virtual void SetVerificationActive(bool active) = 0;
  virtual void FermerBase() = 0;
  virtual void Liberer() = 0;               // loaded or not; harmless when there is none
  virtual void Sauver() = 0;                // asks the main server and waits; throws when it could not
  virtual void InitSessionDeTravail() = 0;  // nothing is left to save
};

struct TNotifFichierKrTCharge : TMulticastEvent<bool> {};  // the windows have a timetable to show, or none any more

// What users and the link do with the current base.
class TGestionnaireFichier {
 public:
  TGestionnaireFichier(IBaseCourante& base, TMulticastEventsManager& evenements, IDialogue& dialogue)
      : FBase(base), FEvenements(evenements), FDialogue(dialogue) {}

  // After each disconnection, and whenever the server profile is given up.
  void FermerBaseDansInterface();
  bool EnregistrerLaBaseCourante();  // false when it failed; the reason has been shown

 private:
  IBaseCourante& FBase;
  TMulticastEventsManager& FEvenements;
  IDialogue& FDialogue;
};
