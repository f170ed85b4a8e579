#pragma once

#include <chrono>

#include "plateforme/fichiers/fichiers.h"

// Tells of the thread that makes it how long it has worked: while other programs had the processor it did not.
class TempsDeTravail {
 public:
  using Duree = std::chrono::steady_clock::duration;

  TempsDeTravail();
  // Of the last `duree`, less what it has waited since it was last asked. All of it where the system does not tell.
  // Takes microseconds.
  Duree Pendant(Duree duree);

 private:
  Duree AttenteDuProcesseur() const;  // since the thread began

  Descripteur FOrdonnancement;
  Duree FAttenteVue{};
};
