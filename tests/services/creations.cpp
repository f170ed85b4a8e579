#include "tests/services/creations.h"

#include "plateforme/fichiers/fichiers.h"

std::map<std::string, Octets> BancDeCreations::disque() const {
  std::map<std::string, Octets> contenus;
  const std::filesystem::path racine = dossier / "Ecole";
  std::error_code absent;
  for (const auto& entree : std::filesystem::recursive_directory_iterator(racine, absent)) {
    const std::string nom = entree.path().lexically_relative(racine);
    contenus[entree.is_directory() ? nom + '/' : nom] = entree.is_directory() ? "" : LireFichier(entree.path());
  }
  return contenus;
}
