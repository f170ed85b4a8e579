#pragma once

#include <chrono>
#include <filesystem>
#include <optional>
#include <string>
#include <vector>

#include "plateforme/fichiers/fichiers.h"

// A folder held open for deleting below it. It is never reached through a symbolic link, nor is what it holds, even
// when somebody puts a link in the place of a folder meanwhile.
class DossierOuvert {
 public:
  struct Entree {
    std::string nom;
    bool estDossier;  // false for a link to one
    unsigned mode;    // type and rights
  };

  explicit DossierOuvert(const std::filesystem::path& chemin);          // throws EFichier
  DossierOuvert Ouvrir(const std::string& nom) const;                   // throws EFichier
  std::vector<Entree> Entrees() const;                                  // without "." and ".."
  [[nodiscard]] std::error_code Supprimer(const Entree& entree) const;  // a folder must be empty

 private:
  DossierOuvert(Descripteur descripteur, const std::filesystem::path& chemin);
  Descripteur FDescripteur;
  std::filesystem::path FChemin;
};

// Refuses a folder that holds anything, and a link.
[[nodiscard]] std::error_code SupprimerDossierVide(const std::filesystem::path& dossier);

struct DatesFichier {
  std::chrono::system_clock::time_point creation;  // that of the last change where the disk does not keep it
  std::chrono::system_clock::time_point ecriture;
};
std::optional<DatesFichier> TryDatesFichier(const std::filesystem::path& chemin);

struct Volume {
  std::uint64_t identifiant;  // 0 when it has none
  bool distant;               // on another machine
};
std::optional<Volume> TryVolume(const std::filesystem::path& chemin);
