#pragma once

#include <filesystem>
#include <functional>
#include <map>

#include "fondation/valeurs/ensemble_de.h"
#include "plateforme/types.h"

// Kinds of files that belong to a base and lie in folders of their own. Stored in bases.
enum TypeGenreFichierExterne : Cardinal {
  GenreDocumentJoint = 1,
  GenreLettreType,
  GenreLettreEnvoyee,
  GenreFormatImpression,
  GenreDossierBase  // straight in the folder of the base
};

enum TypeOptionGenreFichierExterne : std::uint8_t {
  OGFEX_ASynchroniser,                 // with those of the main server
  OGFEX_SuppressionFichiersObsoletes,  // files that the base does not know are deleted
  OGFEX_APublier
};
using TypeOptionsGenreFichierExterne = EnsembleDe<TypeOptionGenreFichierExterne>;

struct TInfosGenreFichierExterne {
  std::filesystem::path FRepertoireRacinePrincipal;
  std::filesystem::path FSousRepertoireGenre;
  TypeOptionsGenreFichierExterne FOptions;

  std::filesystem::path GetRepertoireRacine() const {
    return std::filesystem::absolute(FRepertoireRacinePrincipal / FSousRepertoireGenre).lexically_normal();
  }
};

// Where the files of a base lie, by kind.
struct TConfigurationFichierExterne {
  std::map<Cardinal, TInfosGenreFichierExterne> Genres;
  std::filesystem::path RacineRepertoireTransaction;
};

// The program decides, for the control file of each base.
using TInstanciateurConfigurationFichierExterne =
    std::function<TConfigurationFichierExterne(const std::filesystem::path& nomBase)>;

// In the folder of the base, each kind in one of its own. A program may place some of them elsewhere.
TConfigurationFichierExterne ConfigurationFichierExterneCX(const std::filesystem::path& nomBase);
