#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "plateforme/types.h"

struct TypeVersion;

// The files that belong to a base, found from the name of its control file. Those beside it have the same name with
// other extensions; the rest is in a folder of that name, without the blanks around it.
//
//   Lycee.cmx
//   Lycee/UTILISATEURS/01_0000012C.util    settings of a user: kind and Ident in hexadecimal; .imp for printing
//   Lycee/ICAL/ExportAutoIcal.xml
std::filesystem::path DossierBase(const std::filesystem::path& nomBase);
std::filesystem::path NomFichierInfosUtilisateur(const std::filesystem::path& nomBase, Cardinal genre, Cardinal ident);
std::filesystem::path NomFichierImpressionUtilisateur(const std::filesystem::path& nomBase, Cardinal genre,
                                                      Cardinal ident);
std::filesystem::path NomRelatifFichierImpressionUtilisateur(Cardinal genre, Cardinal ident);  // in the base's folder
std::filesystem::path NomFichierParametresAutoICAL(const std::filesystem::path& nomBase, bool creerDossier);

// "Lycee.cmx" and "_V_8_0_6" give "Lycee_V_8_0_6.cmx".
std::filesystem::path AvecSuffixe(const std::filesystem::path& fichier, const std::string& suffixe);
std::filesystem::path AvecSuffixeDeVersion(const std::filesystem::path& fichier, const TypeVersion& version);
// Where a file of that version is kept when a newer one takes its place. Never the name of one that is there:
// "Lycee_V_7_0_5_2.cmx".
std::filesystem::path NomDOriginal(const std::filesystem::path& fichier, const TypeVersion& version);

// Which of the files beside a base go with it: those of these extensions, or all others; its users' settings.
struct TypeSelectionFichiers {
  std::vector<std::string> Extensions = {};
  bool ExclureExtensions = false;
  bool AvecUtilisateurs = false;
};
// What the programs leave beside a base for a while.
inline const std::vector<std::string> kExtensionsIgnorees = {".sem", ".bak", ".tmp",  ".zip",
                                                             ".sav", ".ivb", ".arch", ".cfg"};

using TFichiers = std::vector<std::filesystem::path>;
TFichiers ChercherFichiersBase(const std::filesystem::path& nomBase, const TypeSelectionFichiers& selection,
                               const TFichiers& exclus = {});
// Under the name of another base; the folders are created. Each file is there whole or not at all. These throw
// EFichier.
void CopierFichiersBase(const std::filesystem::path& nomSource, const std::filesystem::path& nomCible,
                        const TFichiers& fichiers);
void DeplacerFichiersBase(const std::filesystem::path& nomSource, const std::filesystem::path& nomCible,
                          const TFichiers& fichiers);
void ZipperFichiersBase(const std::filesystem::path& nomBase, const std::filesystem::path& archive,
                        const TFichiers& fichiers);
bool SupprimerFichiersBase(const TFichiers& fichiers);  // false when one of them stays
