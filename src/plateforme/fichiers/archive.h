#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "plateforme/fichiers/fichiers.h"

struct zip;

// A zip file of small entries, read whole at once: whatever becomes of the file, they stay.
class Archive {
 public:
  explicit Archive(const std::filesystem::path& chemin);  // throws EFichier when there is no archive
  std::optional<Octets> Lire(const std::string& entree) const;

 private:
  struct Fermer {
    void operator()(zip* archive) const;
  };
  std::filesystem::path FChemin;
  Octets FOctets;
  std::unique_ptr<zip, Fermer> FArchive;  // reads them
};

// Takes the place of the file as a whole.
void EcrireArchive(const std::filesystem::path& chemin, const std::map<std::string, Octets>& entrees,
                   Lecteurs lecteurs = Lecteurs::Tous);
