#pragma once

#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "fondation/resultats/resultat.h"
#include "plateforme/types.h"

class RegistreTexte;

enum class Branche { Machine, Utilisateur };

// Which branch is asked first; the other one wins.
enum class TypeOrdreLectureClefs { OLC_MachineUser, OLC_UserMachine };

struct ValeurRegistre {
  std::string nom;
  std::variant<std::string, Integer> valeur;
};

struct FichiersRegistre {
  std::filesystem::path machine;
  std::filesystem::path utilisateur;

  // "/etc/orsolen/registre.reg" and "registre.reg" of the user's folder, unless the environment names others:
  // ORSOLEN_REGISTRE_MACHINE, ORSOLEN_REGISTRE_UTILISATEUR.
  static FichiersRegistre ParDefaut(const std::filesystem::path& dossierUtilisateur);
};

// Settings of the machine and of the user, in two files that the administrator may edit while the program runs.
// Keys are paths with "\"; they ignore letter case.
class TRegistre {
 public:
  explicit TRegistre(FichiersRegistre fichiers) : FFichiers(std::move(fichiers)) {}

  // Nothing when the value is missing or is not of this type.
  std::optional<std::string> LireClefStr(Branche branche, std::string_view cle, std::string_view nom) const;
  std::optional<Integer> LireClefInt(Branche branche, std::string_view cle, std::string_view nom) const;
  // All values of a call are written together. The machine's file is often read-only: an error that callers may well
  // ignore.
  IResultat EcrireClef(Branche branche, std::string_view cle, const std::vector<ValeurRegistre>& valeurs);
  IResultat DetruireClef(Branche branche, std::string_view cle);

  // Of both branches.
  std::string LireClefsStr(std::string_view cle, std::string_view nom, std::string_view defaut,
                           TypeOrdreLectureClefs ordre) const;
  Integer LireClefsInt(std::string_view cle, std::string_view nom, Integer defaut, TypeOrdreLectureClefs ordre) const;
  void EcrireClefs(std::string_view cle, const std::vector<ValeurRegistre>& valeurs);
  void DetruireClefs(std::string_view cle);

 private:
  const std::filesystem::path& Fichier(Branche branche) const;
  RegistreTexte Charger(Branche branche) const;
  IResultat Modifier(Branche branche, std::string_view cle, const std::function<void(RegistreTexte&)>& changer);

  FichiersRegistre FFichiers;
};
