#pragma once

#include <filesystem>
#include <memory>

#include "domaine/net_base.h"

// What the demonstration school is made from: the same plan gives the same bytes.
struct PlanEcole {
  bool Grande = false;
  std::uint64_t Graine = 1;
  TDateTime PremiereDate;  // a Monday; the courses go on for 36 weeks
};

struct CompteEcole {
  std::string Nom, Identifiant, MotDePasse;
};

// A university that never was, with a timetable free of conflicts. The files that belong to the base are written beside
// `fichier` at once, the base itself by Ecrire.
class Ecole {
 public:
  Ecole(const PlanEcole& plan, const std::filesystem::path& fichier);

  void Ecrire();

  TBaseXiCX Xi{0};
  TNetBaseCX Net;
  CompteEcole Compte;  // of a teacher

 private:
  std::filesystem::path FFichier;
};
