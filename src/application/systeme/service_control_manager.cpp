#include "application/systeme/service_control_manager.h"

#include <fmt/format.h>
#include <sys/stat.h>

#include <algorithm>
#include <array>
#include <iomanip>
#include <optional>
#include <sstream>
#include <utility>

#include "application/langues/traductions.h"
#include "plateforme/fichiers/fichiers.h"
#include "plateforme/processus.h"

namespace fs = std::filesystem;

namespace {

constexpr Texte RS_DroitsDuSysteme{"ServiceControlManager_RS_DroitsDuSysteme",
                                   "Il faut les droits de l'administrateur du système (root) pour écrire %s."};

constexpr Texte RS_ServiceDUnAutre{
    "ServiceControlManager_RS_ServiceDUnAutre",
    "Le service %s lance déjà %s. Pour avoir les deux sites, installez celui-ci sur une autre machine, ou faites-lui "
    "une copie de cette unité sous un autre nom. Pour remplacer l'autre, retirez-le d'abord avec son option "
    "--desinstaller."};
constexpr Texte RS_CheminRefuse{
    "ServiceControlManager_RS_CheminRefuse",
    "systemd ne lance aucun programme dont le chemin contient une apostrophe, un guillemet ou une barre oblique "
    "inversée : renommez %s."};
constexpr Texte RS_ServiceRefuse{
    "ServiceControlManager_RS_ServiceRefuse",
    "La commande \"systemctl enable %s\" a échoué : vérifiez que systemd gère les services de cette machine."};

constexpr Texte RS_ServiceARelancer{"ServiceControlManager_RS_ServiceARelancer",
                                    "Le service est installé, mais il tourne encore avec ses réglages d'avant : "
                                    "relancez-le avec la commande \"systemctl restart %s\"."};

constexpr std::string_view kDebutTitre = "Orsolen - ";

constexpr std::string_view kDebutUnite = "orsolen";

std::string NomUnite(std::string_view identifiant) { return fmt::format("{}{}.service", kDebutUnite, identifiant); }

std::string_view ValeurUnite(std::string_view unite, std::string_view reglage) {
  const std::size_t debut = unite.find(fmt::format("\n{}=", reglage));
  if (debut == std::string_view::npos) return {};
  unite.remove_prefix(debut + reglage.size() + 2);
  return unite.substr(0, unite.find('\n'));
}

std::string SansEchappement(std::string_view texte) {
  std::string resultat;
  for (std::size_t i = 0; i < texte.size(); ++i) {
    if (texte[i] == '%') ++i;
    if (i < texte.size()) resultat += texte[i];
  }
  return resultat;
}

// The first word of its command, in quotes or not.
fs::path ProgrammeDeLUnite(std::string_view unite) {
  std::istringstream commande(SansEchappement(ValeurUnite(unite, "ExecStart")));
  std::string programme;
  commande >> std::quoted(programme);
  return programme;
}

// The files of an installation. One that fails leaves the service that was there before.
class FichiersInstalles {
 public:
  void Ecrire(const fs::path& fichier, std::string_view contenu) {
    FAnciens.emplace_back(fichier, TryLireFichier(fichier));
    RemplacerFichier(fichier, contenu);
  }
  void Annuler() const {
    for (const auto& [fichier, contenu] : FAnciens) {
      try {
        if (contenu) {
          RemplacerFichier(fichier, *contenu);
        } else {
          fs::remove(fichier);
        }
      } catch (const fs::filesystem_error&) {
        // The failure that led here is the one to tell.
      }
    }
  }

 private:
  std::vector<std::pair<fs::path, std::optional<Octets>>> FAnciens;
};

EtatServiceNT EtatDepuisSystemd(std::string_view proprietes) {
  const auto contient = [&](std::string_view ligne) { return proprietes.find(ligne) != std::string_view::npos; };
  if (contient("ActiveState=active") || contient("ActiveState=reloading")) return EtatServiceNT::Demarre;
  if (contient("ActiveState=activating")) return EtatServiceNT::DemarrageEnCours;
  if (contient("ActiveState=deactivating")) return EtatServiceNT::ArretEnCours;
  return contient("LoadState=loaded") ? EtatServiceNT::Arrete : EtatServiceNT::Absent;
}

// In the order of EtatServiceNT.
constexpr std::array<Texte, 8> kTextesEtats{
    Texte{"ServiceControlManager_RS_NTServiceEstSupprime",
          "Le service %s a été supprimé, il n'est plus enregistré comme service Windows ..."},
    Texte{"ServiceControlManager_RS_NTServiceEstArrete",
          "Le service %s est arrêté, vous devez fermer le gestionnaire des services Windows et recommencer l'opération "
          "ou redémarrer Windows."},
    Texte{"ServiceControlManager_RS_NTServiceDemarre", "Le service %s est en cours de démarrage ..."},
    Texte{"ServiceControlManager_RS_NTServiceSArrete", "Le service %s est en cours d'arrêt ..."},
    Texte{"ServiceControlManager_RS_NTServiceEstDemarre", "Le service %s est lancé ..."},
    Texte{"ServiceControlManager_RS_NTServiceReDemarre", "Le service %s est en cours de redémarrage ..."},
    Texte{"ServiceControlManager_RS_NTServiceVaEtreSuspendu", "Le service %s va être suspendu ..."},
    Texte{"ServiceControlManager_RS_NTServiceEstSuspendu", "Le service %s est suspendu ..."},
};

}  // namespace

bool TServiceControlManager::Systemctl(std::vector<std::string> ordre) const {
  ordre.insert(ordre.begin(), FLieux.systemctl);
  return ExecuterCommande(ordre).code == 0;
}

IResultat TServiceControlManager::InstallerServiceNT(const TServiceNTOrsolen& service,
                                                     const fs::path& executable) const {
  struct stat dossier;
  if (stat(executable.parent_path().c_str(), &dossier) < 0 || dossier.st_uid == 0) {
    return std::make_shared<TErreur>(
        fmt::format("Le dossier {} doit appartenir au compte, autre que root, sous lequel le service s'exécutera.",
                    executable.parent_path().native()));
  }
  if (executable.native().find_first_of("'\"\\") != std::string::npos) {
    return std::make_shared<TErreur>(RS_CheminRefuse(executable.native()));
  }
  const std::string unite = NomUnite(service.Identifiant);
  const fs::path secrets = FLieux.secrets / service.Identifiant;
  FichiersInstalles fichiers;
  try {
    // Programs of two folders may run side by side, but their services have the same name.
    const fs::path autre = ProgrammeDeLUnite(TryLireFichier(FLieux.unites / unite).value_or(""));
    if (autre != executable && fs::exists(autre))
      return std::make_shared<TErreur>(RS_ServiceDUnAutre(unite, autre.native()));
    for (const auto& [nom, contenu] : service.Secrets) {
      CreerDossierPrive(secrets);
      fichiers.Ecrire(secrets / nom, contenu);
    }
    fichiers.Ecrire(FLieux.unites / unite, UniteSystemd(service, executable, dossier.st_uid, secrets));
    Systemctl({"daemon-reload"});  // fails harmlessly where systemd does not run yet
    if (Systemctl({"enable", unite})) return nullptr;
  } catch (const fs::filesystem_error& erreur) {
    fichiers.Annuler();
    return std::make_shared<TErreur>(
        erreur.code() == std::errc::permission_denied ? RS_DroitsDuSysteme(erreur.path1().native()) : erreur.what());
  }
  fichiers.Annuler();
  Systemctl({"daemon-reload"});
  return std::make_shared<TErreur>(RS_ServiceRefuse(unite));
}

std::string TServiceControlManager::SuiteDeLInstallation(std::string_view identifiant,
                                                         std::string_view programme) const {
  const EtatServiceNT etat = EtatDuServiceNT(identifiant);
  const bool tourne = etat == EtatServiceNT::Demarre || etat == EtatServiceNT::DemarrageEnCours;
  return tourne ? RS_ServiceARelancer(NomUnite(identifiant)) : RS_ServiceNTInstalle(programme);
}

bool TServiceControlManager::DesinstallerServiceNT(std::string_view identifiant) const {
  const std::string unite = NomUnite(identifiant);
  Systemctl({"disable", unite});
  std::error_code erreur;
  const bool supprime = fs::remove(FLieux.unites / unite, erreur);
  if (!erreur) fs::remove_all(FLieux.secrets / identifiant, erreur);  // a service that stays needs its account
  Systemctl({"daemon-reload"});
  return supprime;
}

bool TServiceControlManager::StopperServiceNT(std::string_view identifiant) const {
  return Systemctl({"stop", "--no-block", NomUnite(identifiant)});
}

EtatServiceNT TServiceControlManager::EtatDuServiceNT(std::string_view identifiant) const {
  return EtatDepuisSystemd(
      ExecuterCommande({FLieux.systemctl, "show", "--property=LoadState,ActiveState", NomUnite(identifiant)}).sortie);
}

std::vector<TServiceControlManager::ServiceTrouve> TServiceControlManager::ChercherServicesOrsolen(
    std::string_view critereTitre, const fs::path& executable) const {
  std::vector<ServiceTrouve> services;
  std::error_code erreur;
  for (const auto& fichier : fs::directory_iterator(FLieux.unites, erreur)) {
    const std::string nom = fichier.path().stem();
    if (!nom.starts_with(kDebutUnite) || fichier.path().extension() != ".service") continue;
    const std::string unite = TryLireFichier(fichier.path()).value_or("");
    const std::string titre = SansEchappement(ValeurUnite(unite, "Description"));
    if (!titre.starts_with(kDebutTitre) || titre.find(critereTitre) == std::string::npos) continue;
    if (!executable.empty() && ProgrammeDeLUnite(unite) != executable) continue;
    services.push_back({nom.substr(kDebutUnite.size()), titre});
  }
  std::ranges::sort(services, {}, &ServiceTrouve::identifiant);
  return services;
}

bool TServiceControlManager::DesinstallerServicesOrsolen(std::string_view critereTitre,
                                                         const std::function<void(std::string_view)>& afficher) const {
  bool tous = true;
  std::string compteRendu;
  for (const auto& [identifiant, titre] : ChercherServicesOrsolen(critereTitre)) {
    tous &= DesinstallerServiceNT(identifiant);
    const Texte& texte = kTextesEtats[static_cast<std::size_t>(EtatDuServiceNT(identifiant))];
    if (!compteRendu.empty()) compteRendu += '\n';
    compteRendu += texte(titre);
  }
  if (afficher && !compteRendu.empty()) afficher(compteRendu);
  return tous;
}
