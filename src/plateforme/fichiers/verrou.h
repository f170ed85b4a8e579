#pragma once

#include <filesystem>
#include <optional>

#include "plateforme/fichiers/fichiers.h"

enum class Prise { Aucune, Partagee, Exclusive };

// Keeps other processes that ask the same way from a file, until it is destroyed. The locks lie on a file beside it
// (".NAME.lock"), so that they outlast the replacement of the file itself.
class VerrouFichier {
 public:
  // Nothing when another process, or another lock of this one, holds what is asked. `acces` and `ecriture` are two
  // independent parts. Where nothing can be written, a lock without an exclusive part is granted without being held.
  static std::optional<VerrouFichier> Prendre(const std::filesystem::path& chemin, Prise acces, Prise ecriture);

 private:
  explicit VerrouFichier(Descripteur fichier) : FFichier(std::move(fichier)) {}
  Descripteur FFichier;
};
