#pragma once

#include <cstdint>

#include "plateforme/fichiers/fichiers.h"

// A file that grows at its end, also when several write to it at once. Created when missing, with its folders.
class FichierEnAjout {
 public:
  explicit FichierEnAjout(const std::filesystem::path& chemin, Lecteurs lecteurs = Lecteurs::Tous);

  void Ajouter(std::string_view octets);  // all of them, or none and EFichier
  std::uint64_t Taille() const;
  bool EstSupprime() const;  // somebody deleted it: what is added now would be lost

 private:
  std::filesystem::path FChemin;
  Descripteur FDescripteur;
};
