/*
 * Works out the default folders for the external files of a base, all starting from the folder
 * that DossierBase finds for its name.
 */
#include "domaine/documents/configuration_fichier_externe.h"

#include "application/langues/traductions.h"
#include "moteur/fichiers/fichiers_base.h"

namespace {

constexpr Texte RS_DossierDocumentsJoints{"SupDocJointNomRepartoire", "DocumentsJoints"};
constexpr Texte RS_DossierLettresTypes{"SupLettreTypeNomRepartoire", "LettresTypes"};
constexpr Texte RS_DossierCourriersEnvoyes{"SupCourrierEnvoyeNomRepartoire", "CourriersEnvoyes"};
constexpr Texte RS_RepertoireFormatImpression{"RS_RepertoireFormatImpression", "FormatImp"};

}  // namespace

TConfigurationFichierExterne ConfigurationFichierExterneCX(const std::filesystem::path& nomBase) {
  const std::filesystem::path racine = DossierBase(nomBase);
  // FOptions is left at its default for each kind, so a program that wants files synchronised,
  // published or cleaned up has to set that itself. GenreDossierBase has no subfolder, which makes
  // its root the folder of the base.
  return {.Genres = {{GenreDocumentJoint, {racine, RS_DossierDocumentsJoints()}},
                     {GenreLettreType, {racine, RS_DossierLettresTypes()}},
                     {GenreLettreEnvoyee, {racine, RS_DossierCourriersEnvoyes()}},
                     {GenreFormatImpression, {racine, RS_RepertoireFormatImpression()}},
                     {GenreDossierBase, {racine}}},
          .RacineRepertoireTransaction = racine};
}
