#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "fondation/resultats/resultat.h"

// Folders. Only deletions tell why they fail, by an error that names what could not be deleted; null means success.
// Names come in alphabetical order, without the folders whose name begins with ".".
// Links to folders are listed, but never walked.
struct TDirectory {
  static bool CreateDirectory(const std::filesystem::path& path);  // with its parents; true when it then exists
  static bool Exists(const std::filesystem::path& path);

  // Adds what is missing below `dest`. A folder arrives with its first file; `avecVides`: also with its first
  // sub-folder. `progresser` is called after each file.
  enum class TypeDossiersVides { Non, Oui };
  static void CopyDirectory(const std::filesystem::path& path, const std::filesystem::path& dest,
                            TypeDossiersVides avecVides, const std::function<void()>& progresser = {});

  // A link is deleted, never what it leads to.
  static IResultat DeleteContent(const std::filesystem::path& path, std::string_view filtre = "*.*");
  enum class TypeSuppression { DossierVide, AvecContenu };
  static IResultat Delete(const std::filesystem::path& path, TypeSuppression suppression);

  static std::vector<std::string> GetDirectories(const std::filesystem::path& path);
  enum class TypeEntrees { Fichiers, FichiersEtDossiers };
  static std::vector<std::string> GetFiles(const std::filesystem::path& path, std::string_view masque,
                                           TypeEntrees entrees);
  static Integer FilesCount(const std::filesystem::path& path);
  // The filter chooses files and sub-folders; every file below those counts.
  static Integer AllFilesCount(const std::filesystem::path& path, std::string_view filtre);
};
