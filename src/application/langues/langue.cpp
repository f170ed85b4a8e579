#include "application/langues/langue.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdlib>

#include "plateforme/chiffres.h"
#include "plateforme/fichiers/fichiers.h"
#include "plateforme/processus.h"
#include "plateforme/textes.h"
#include "types/textes/chaine.h"
#include "types/textes/retours_chariot.h"

namespace fs = std::filesystem;

namespace {

constexpr std::size_t kLongueurMd5 = 32;  // as hexadecimal digits

// "fr_FR.UTF-8" becomes "fr-FR".
std::string LocaleUtilisateur() {
  for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
    const char* valeur = std::getenv(variable);
    if (valeur == nullptr || *valeur == '\0') continue;
    std::string locale(valeur);
    locale.resize(std::min(locale.find_first_of(".@"), locale.size()));
    std::ranges::replace(locale, '_', '-');
    return locale;
  }
  return {};
}

bool RemplacerModule(const fs::path& module, std::string_view octets) {
  try {
    RemplacerFichier(module, octets);
    return true;
  } catch (const EFichier&) {
    return false;
  }
}

}  // namespace

std::optional<Octets> LireAdresse(const std::string& adresse) {
  if (adresse.starts_with("http://") || adresse.starts_with("https://")) {
    // The start waits for it: a server that stays silent for three seconds is given up.
    ResultatCommande reponse =
        ExecuterCommande({"curl", "--fail", "--silent", "--location", "--proto", "=http,https", "--connect-timeout",
                          "3", "--speed-time", "3", "--speed-limit", "1", "--max-time", "20", "--url", adresse});
    return reponse.code == 0 ? std::optional(std::move(reponse.sortie)) : std::nullopt;
  }
  try {
    return TryLireFichier(adresse);
  } catch (const EFichier&) {
    return {};
  }
}

TChangementDeLangue::TChangementDeLangue(fs::path dossierProgramme, Telechargement telecharger, TCustomTraceur* traceur)
    : FDossier(std::move(dossierProgramme)), FTelecharger(std::move(telecharger)), FTraceur(traceur) {
  const std::string octets = LireAdresse(FDossier / "Config.lng").value_or("");
  FConfiguration = ConvertirRetoursChariot(DepuisCp1252(octets), TypeRetourChariot::Lf);
}

bool TChangementDeLangue::EnregistrerNotifiable(INotifiableChangementDeLangue& notifiable) {
  if (std::ranges::find(FNotifiables, &notifiable) != FNotifiables.end()) return false;
  FNotifiables.push_back(&notifiable);
  return true;
}

bool TChangementDeLangue::DesenregistrerNotifiable(INotifiableChangementDeLangue& notifiable) {
  return std::erase(FNotifiables, &notifiable) > 0;
}

// Both keys count from the second line on only.
bool TChangementDeLangue::MenuChangementDeLangueAutorise() const {
  return FConfiguration.find("\nMenuChangementDeLangue=Visible") != std::string::npos;
}

std::string TChangementDeLangue::CheminMiseAJour() const {
  constexpr std::string_view kCle = "\nCheminMiseAJour=";
  const std::size_t position = FConfiguration.find(kCle);
  if (position == std::string::npos) return {};
  std::string_view reste = std::string_view(FConfiguration).substr(position + kCle.size());
  return std::string(TMethodesChaine::ExtraireChaineDelim(reste, "\n"));
}

fs::path TChangementDeLangue::NomModulePourLaLocale(std::string_view locale, bool present) const {
  const std::string complete = locale.empty() ? LocaleUtilisateur() : std::string(locale);
  const std::string langue = complete.substr(0, complete.find('-'));
  const bool telechargeable = !CheminMiseAJour().empty();
  std::string_view reste = FConfiguration;
  while (!reste.empty()) {
    std::string_view valeur = TMethodesChaine::ExtraireChaineDelim(reste, "\n");
    if (valeur.find('=') == std::string_view::npos) continue;
    const std::string_view cle = TMethodesChaine::ExtraireChaineDelim(valeur, "=");
    if (cle != complete && cle != langue && cle != "Defaut") continue;
    const fs::path module = FDossier / valeur;
    if (!present || telechargeable || fs::exists(module)) return module;
  }
  return {};
}

IResultat TChangementDeLangue::ChargerModulePourLaLocale(std::string_view locale) {
  const fs::path module = NomModulePourLaLocale(locale, true);
  if (module.empty()) {
    return std::make_shared<TErreur>(
        fmt::format("{} ne nomme aucun module de langue présent.", (FDossier / "Config.lng").string()));
  }
  return ChargerModuleDeRessources(module);
}

IResultat TChangementDeLangue::ChargerModuleDeRessources(const fs::path& module) {
  if (!CheminMiseAJour().empty()) MettreAJour(module);
  std::shared_ptr<const Archive> archive;
  try {
    archive = std::make_shared<const Archive>(module);
  } catch (const EFichier& erreur) {
    return std::make_shared<TErreur>(erreur.what());
  }
  for (INotifiableChangementDeLangue* notifiable : FNotifiables) {
    if (IResultat refus = notifiable->ChangementDeLanguePossible(*archive)) return refus;
  }
  Tracer("Chargement de " + module.string());
  FModule = std::move(archive);
  for (INotifiableChangementDeLangue* notifiable : FNotifiables) notifiable->EffectuerChangementDeLangue();
  return {};
}

// A download that is not what its ".md5" announces never touches the module in place.
void TChangementDeLangue::MettreAJour(const fs::path& module) const {
  const std::string fichier = module.string();
  const std::string source = CheminMiseAJour() + module.filename().string();
  Tracer(fmt::format("Mise à jour de {} depuis {}", fichier, source));
  const std::string annonce =
      MajusculesAscii(std::string_view(FTelecharger(source + ".md5").value_or("")).substr(0, kLongueurMd5));
  const auto conforme = [&](const std::optional<Octets>& octets) {
    return octets && annonce.size() == kLongueurMd5 && Md5().Ajouter(*octets).EnHexa() == annonce;
  };
  bool aJour = false;
  if (const auto present = LireAdresse(fichier)) {
    aJour = conforme(present);
    Tracer(fichier + (aJour ? " MD5 OK, pas de MAJ" : " MD5 invalide, mise à jour nécessaire"));
  }
  if (!aJour && !annonce.empty()) {
    const auto nouveau = FTelecharger(source);
    aJour = conforme(nouveau) && RemplacerModule(module, *nouveau);
  }
  Tracer(aJour ? fichier + " est à jour" : "Échec de la mise à jour de " + fichier);
}

void TChangementDeLangue::Tracer(std::string_view ligne) const {
  if (FTraceur != nullptr) FTraceur->TracerChaine(ligne);
}
