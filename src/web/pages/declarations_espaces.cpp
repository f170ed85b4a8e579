#include "web/pages/declarations_espaces.h"

#include <fmt/format.h>

#include "application/langues/traductions.h"
#include "web/pages/fichiers_espaces.h"

namespace {

constexpr Texte RS_AttenteParametres{"SupHttp.DetailMessageAttente.Parametres", "Chargement des paramètres"};
constexpr Texte RS_AttenteSources{"SupHttp.DetailMessageAttente.ChargementSources", "Chargement de l'espace"};
constexpr Texte RS_AttentePatientez{"SupHttp.DetailMessageAttente.VeuillezPatienter", "Veuillez patienter..."};

std::string BaliseFichier(const TInfosPublicationFichierEspaces& fichier) {
  if (fichier.ExtensionFichier == ".js") {
    return fmt::format("<script type=\"text/javascript\" src=\"{}\"></script>\r\n", fichier.Url);
  }
  const std::string media = fichier.Media.empty() ? "" : fmt::format(" media=\"{}\"", fichier.Media);
  return fmt::format("<link rel=\"stylesheet\" type=\"text/css\" href=\"{}\" {}/>\r\n", fichier.Url, media);
}

}  // namespace

THttpDeclarationsFichiersEspaces::THttpDeclarationsFichiersEspaces(TGestionnaireFichiersPubliesServeurHttp& fichiers,
                                                                   const std::filesystem::path& repertoireApplication) {
  fichiers.Chemins.Ajouter(repertoireApplication / "wwwroot");
  for (std::size_t i = 0; i < kFichiersEspaces.size(); ++i) {
    const TypeFichierEspaces& declare = kFichiersEspaces[i];
    const TypeEmpreinteFichier& empreinte = kEmpreintesFichiersEspaces[i];
    auto infos = std::make_shared<TInfosPublicationFichierEspaces>(declare.NomFichier, "", empreinte.Taille,
                                                                   std::string(empreinte.Md5));
    infos->Rang = static_cast<Cardinal>(i + 1);
    infos->Media = declare.Media;
    infos->Progression = declare.Progression;
    infos->GenresEspace = declare.Espaces;
    fichiers.AjouterFichier(std::move(infos));
  }
  for (std::uint8_t espace = 0; espace < kNombreEspaces; ++espace) {
    FBalises[espace] = ComposerBalises(fichiers, THttpEspace::IndiceToEspace(espace));
  }
}

THttpDeclarationsFichiersEspaces::TypeBalises THttpDeclarationsFichiersEspaces::ComposerBalises(
    const TGestionnaireFichiersPubliesServeurHttp& fichiers, TypeHttpEspace espace) {
  TypeBalises balises;
  for (const TInfosPublicationFichierEspaces* fichier : fichiers.GetFichiersCssEtScript(espace)) {
    if (fichier->Progression != "false") {
      balises.Texte += fmt::format(
          "<script type=\"text/javascript\">GMessageInformatifChargement.Progresser (\"{}\");</script>", fichier->Url);
      ++balises.NombreFichiers;
    }
    balises.Texte += BaliseFichier(*fichier);
  }
  return balises;
}

std::string THttpDeclarationsFichiersEspaces::ComposeCssEtScriptDEspace(TypeHttpEspace espace) const {
  const TypeBalises& balises = FBalises[espace];
  return fmt::format(
      "<script type=\"text/javascript\">\n"
      "var GModeOptimise = true;\n"
      "var GNbFichiersSources = {};\n"
      "var GTraductionsVeuillezPatienter =\"{}\";\n"
      "var GTraductionsChargementSources =\"{}\";\n"
      "var GTraductionsParametres        =\"{}\";\n"
      "</script> \n{}",
      balises.NombreFichiers + 1, RS_AttentePatientez(), RS_AttenteSources(), RS_AttenteParametres(), balises.Texte);
}

TypeFichiersAlteres GetFichiersAlteres(const TGestionnaireFichiersPubliesServeurHttp& fichiers) {
  TypeFichiersAlteres alteres;
  for (const TInfosPublicationFichierEspaces* fichier : fichiers.GetFichiersWwwroot()) {
    const TypeVerificationFichier verification = fichier->VerifierMd5(fichiers.Chemins);
    if (verification == TypeVerificationFichier::Conforme) continue;
    std::string& liste = verification == TypeVerificationFichier::Absent ? alteres.Absents : alteres.Modifies;
    liste += (liste.empty() ? "" : ", ") + fichier->NomFichier;
  }
  return alteres;
}
