#pragma once

#include <filesystem>
#include <optional>
#include <string_view>

class TQoDialogueFichiers {
 public:
  TQoDialogueFichiers() = delete;

  // The folder of that name among the user's documents. It may not exist yet.
  static std::filesystem::path RepertoireFichierLocalParDefaut(std::string_view nom);

  // A file in a folder that exists; the user has agreed when it would replace one. Nothing when he gives up. With the
  // filter "Bases (*.cmx)|*.cmx" only such files are listed, and a name without that extension gets it.
  static std::optional<std::filesystem::path> ChoisirFichierPourSauvegarde(
      const std::filesystem::path& proposition, std::string_view filtre, std::string_view titre,
      const std::filesystem::path& repertoireInitial = {});
};
