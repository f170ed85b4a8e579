#pragma once

#include <sys/types.h>

#include <cstdio>
#include <ctime>
#include <filesystem>

#include "plateforme/reseau/prises.h"

// The real program, started on a base whose folder takes its settings and journals.
class ProgrammeMesure {
 public:
  ProgrammeMesure(const std::filesystem::path& programme, const std::filesystem::path& base);
  ~ProgrammeMesure();
  ProgrammeMesure(const ProgrammeMesure&) = delete;
  ProgrammeMesure& operator=(const ProgrammeMesure&) = delete;

  Descripteur Connecter() const { return ConnecterTcp(TIPAddress::Loopback(), FPort); }
  double Microsecondes() const;  // of processor time so far
  double Megaoctets() const;     // the most that it has held since it was loaded
  double MegaoctetsCharge() const { return FMegaoctetsCharge; }

 private:
  pid_t FProcessus;
  clockid_t FHorloge;
  std::uint16_t FPort = 0;
  double FMegaoctetsCharge;
};
