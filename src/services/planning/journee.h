#pragma once

#include "domaine/parametres/temps.h"
#include "services/service_cx.h"

// A number of places, or a place of the day: the one after the last closes the grid.
inline void VerifierDansLaJournee(const TBaseXiCX& base, Cardinal places) {
  VerifierContexte(places <= base.ParametresTemps->PlacesParJour);
}
