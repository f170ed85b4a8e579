/*
 * Reads from the kernel how long the thread stood ready without getting a processor, and subtracts
 * what was added since the last call.
 */
#include "plateforme/processeur.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <cstdlib>
#include <utility>

TempsDeTravail::TempsDeTravail() : FOrdonnancement(open("/proc/thread-self/schedstat", O_RDONLY | O_CLOEXEC)) {}

TempsDeTravail::Duree TempsDeTravail::Pendant(Duree duree) {
  const Duree attente = AttenteDuProcesseur();
  // For 10 ms with 3 ms of new waiting this gives 7 ms; with 12 ms it gives 0, not a negative
  // time.
  return duree - std::min(attente - std::exchange(FAttenteVue, attente), duree);
}

TempsDeTravail::Duree TempsDeTravail::AttenteDuProcesseur() const {
  std::array<char, 80> nombres{};  // nanoseconds that it has run, then those that it has waited
  if (pread(FOrdonnancement.Numero(), nombres.data(), nombres.size() - 1, 0) <= 0) return {};
  char* suite = nullptr;
  std::strtoll(nombres.data(), &suite, 10);
  return std::chrono::nanoseconds(std::strtoll(suite, nullptr, 10));
}
