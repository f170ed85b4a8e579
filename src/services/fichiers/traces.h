#pragma once

#include <filesystem>

// What a change of files that is under way leaves beside them. Only a kill makes it outlive its transaction.
namespace traces {

enum class Genre {
  Aucun,
  MiseDeCote,          // ".{GUID}.ancien": a file that was replaced or deleted
  MiseDeCoteAncienne,  // ".{GUID}": the same, from versions that gave renamed and new files no trace
  Annonce,             // ".MD5.nouveau", empty: a file whose name has this digest appears in the folder
  CopiePartielle       // as RemplacerFichier writes them
};
Genre GenreDe(const std::filesystem::path& fichier);

std::filesystem::path MiseDeCote(const std::filesystem::path& dossier);  // another name each time
std::filesystem::path Annonce(const std::filesystem::path& fichier);

}  // namespace traces
