#pragma once

#include <string>
#include <string_view>

#include "application/reglages/registre.h"

// The program's own settings, below "Software\Orsolen\CORMALEX\8.0\".
class TRegistreApplication {
 public:
  TRegistreApplication(TRegistre& registre, std::string_view application, Cardinal version, Cardinal sousVersion);

  // Ends with "\": the names of sub-keys follow it.
  const std::string& RacineRegistre() const { return FRacine; }
  TRegistre& Registre() { return FRegistre; }

  // Kept for the machine, or for the user where the machine's settings may not be written.
  void EcrireValeurSession(std::string_view nom, std::string_view valeur) {
    EcrireSession({{std::string(nom), std::string(valeur)}});
  }
  std::string LireValeurSession(std::string_view nom) const;  // empty when missing

  // How many recent bases the menus show. The first reading stores the default.
  int LireNombreBasesMemorisees(int nombreParDefaut);
  void EcrireNombreBasesMemorisees(int nombre);

  // Recent bases, the latest is number 1.
  std::string LireBaseMemorisee(int numero) const;  // empty when there is none
  void AjouterBaseMemorisee(std::string_view chemin);
  // Where the choice of a base file begins: the latest base, else a pattern such as "/bases/*.cx".
  std::string CheminBaseParDefaut(std::string_view extension, std::string_view nomParDefaut,
                                  const std::filesystem::path& dossierProgramme, bool videSiInvalide) const;

 private:
  void EcrireSession(const std::vector<ValeurRegistre>& valeurs);

  TRegistre& FRegistre;
  std::string FRacine;
};
