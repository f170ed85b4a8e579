#pragma once

#include <utility>

#include "fondation/objets/multicast_event.h"

class TNetSessionDeTravail;
struct TSessionDeTravailChangeEvent : TMulticastEvent<TNetSessionDeTravail&> {};

// Whether a base was changed since it was last written. Copies of the main server's base do not follow their changes:
// they are never modified.
class TNetSessionDeTravail {
 public:
  bool SessionSuivie = false;  // an owner of the base may want it

  bool SessionModifiee() const { return FSessionModifiee; }
  void DeclencherSessionModifiee() {
    if (SessionSuivie) Changer(true);
  }
  void ReInitialiserSession() { Changer(false); }

  TSessionDeTravailChangeEvent SurChangement;

 private:
  void Changer(bool modifiee) {
    if (std::exchange(FSessionModifiee, modifiee) != modifiee) SurChangement.Invoke(*this);
  }

  bool FSessionModifiee = false;
};
