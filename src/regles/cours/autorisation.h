#pragma once

#include <cstdint>
#include <utility>

#include "fondation/objets/multicast_event.h"
#include "types/semaines/domaine.h"

enum class ModeAutorisation : std::uint8_t { Modification = 1, Consultation = 2 };

// Whether the connected account may change the base. A program in which people edit the timetable keeps one.
class Autorisation {
 public:
  ModeAutorisation Mode() const { return FMode; }
  ModeAutorisation ModePrecedent() const { return FModePrecedent; }

  // After a login, and when another user takes the base for himself or gives it back.
  void ActualiserModeAutorisation(bool modeModification) {
    using enum ModeAutorisation;
    FModePrecedent = std::exchange(FMode, modeModification ? Modification : Consultation);
    SurActualisation.Invoke();
  }

  TMulticastEvent<> SurActualisation;   // even when the mode stays the same
  bool ModificationMiseDeCote = false;  // what comes back when that other user has finished

 private:
  ModeAutorisation FMode = ModeAutorisation::Modification, FModePrecedent = ModeAutorisation::Modification;
};

// For displays that follow the same weeks.
struct TDomaineEvent : TMulticastEvent<TypeDomaine> {};
