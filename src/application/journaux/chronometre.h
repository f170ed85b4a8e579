#pragma once

#include <chrono>
#include <filesystem>
#include <string>

#include "application/journaux/traceur.h"

// A stopwatch with a name.
class TChronometre : public TCustomTracable {
 public:
  explicit TChronometre(std::string nom) : FNom(std::move(nom)) {}

  void Start();  // a second one changes nothing, nor does a second Stop
  void Stop();
  std::chrono::nanoseconds TempsChronometre() const { return FArret - FDepart; }

  // "Total = 5.123 s (Nom)"; of a running stopwatch, the time since Start.
  std::string TraceDebug() const override;
  std::string TracerAttributs(TCustomTraceur& traceur) const override;

  static std::string FormaterDuree(std::chrono::nanoseconds duree);  // "12.345 µs"

 protected:
  std::string_view NomClasseTrace() const override { return "TChronometre"; }

 private:
  using Horloge = std::chrono::steady_clock;

  std::string FNom;
  bool FDemarre = false;
  Horloge::time_point FDepart;
  Horloge::time_point FArret;
};

// Writes a report of the consistency tests, in UTF-16, as the ".LOG" file of the base. Throws EFichier.
void EcrireLog(std::filesystem::path base, std::string_view texte);
