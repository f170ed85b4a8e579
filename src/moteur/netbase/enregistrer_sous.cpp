#include "moteur/netbase/enregistrer_sous.h"

#include "application/langues/traductions.h"

namespace {

constexpr Texte SupFichiEnregistrerSous{"SupFichiEnregistrerSous", "Enregistrer sous"};
constexpr Texte EcranSupBases{"EcranSupBases", "Bases"};

}  // namespace

std::optional<std::filesystem::path> ChoisirFichierEnregistrerSous(IDialogue& dialogue,
                                                                   const std::filesystem::path& nomBase,
                                                                   const std::filesystem::path& dossierInitial) {
  std::filesystem::path proposition = dossierInitial.empty() ? nomBase : dossierInitial / nomBase.filename();
  return dialogue.ChoisirFichierPourSauvegarde(SupFichiEnregistrerSous(), proposition.replace_extension(".cmx"),
                                               EcranSupBases() + " (*.cmx)|*.cmx");
}
