#pragma once

#include <functional>

#include "application/langues/traductions.h"
#include "application/systeme/service_nt.h"
#include "fondation/resultats/resultat.h"

// For the windows that install and remove the service.
inline constexpr Texte RS_CreationServiceNTImpossibleTitre{"ServiceControlManager_RS_CreationServiceNTImpossibleTitre",
                                                           "Création du service Windows impossible"};
inline constexpr Texte RS_CreationServiceNTTermineeTitre{"ServiceControlManager_RS_CreationServiceNTTermineeTitre",
                                                         "Création du service Windows terminée"};
inline constexpr Texte RS_SuppressionServiceNTImpossibleTitre{
    "ServiceControlManager_RS_SuppressionServiceNTImpossibleTitre", "Suppression de services Windows impossible"};
inline constexpr Texte RS_ServiceNTInstalle{
    "ServiceControlManager_RS_ServiceNTInstalle_S",
    "Au prochain démarrage de l'ordinateur %s sera exécuté comme un service Windows."};
inline constexpr Texte RS_ErreurDesinstallationServiceNTImpossibleLanceEnService{
    "ServiceControlManager_RS_ErreurDesinstallationServiceNTImpossibleLanceEnService_S",
    "Cette commande nécessite que %0:s ne soit pas démarré en tant que service Windows. Lancez %0:s à partir du menu "
    "Démarrer > Programmes > ... et réactivez la commande."};
inline constexpr Texte RS_ErreurServicesNTIndisponibles{"ServiceControlManager_RS_ErreurServicesNTIndisponibles",
                                                        "Veuillez renouveler l'opération plus tard."};

// As the numbers are known to the windows and to the maker's other programs.
enum class EtatServiceNT {
  Absent = 0,
  Arrete,
  DemarrageEnCours,
  ArretEnCours,
  Demarre,
  RepriseEnCours,
  SuspensionEnCours,
  Suspendu
};

// Installs, removes and questions the services of systemd. Those of the maker are known by the beginning of their
// title.
class TServiceControlManager {
 public:
  struct Lieux {
    std::filesystem::path unites = "/etc/systemd/system";
    std::filesystem::path secrets = "/etc/orsolen/secrets";
    std::string systemctl = "systemctl";
  };
  TServiceControlManager() = default;
  explicit TServiceControlManager(Lieux lieux) : FLieux(std::move(lieux)) {}

  // Starts with the machine from now on, under the account that owns the program's folder. Null: done.
  IResultat InstallerServiceNT(const TServiceNTOrsolen& service, const std::filesystem::path& executable) const;
  // What remains to be done: one that runs already keeps its old command line and account until it is restarted.
  std::string SuiteDeLInstallation(std::string_view identifiant, std::string_view programme) const;
  bool DesinstallerServiceNT(std::string_view identifiant) const;  // a running one runs on until it stops
  bool StopperServiceNT(std::string_view identifiant) const;
  EtatServiceNT EtatDuServiceNT(std::string_view identifiant) const;
  bool ServiceNTEstInstalle(std::string_view identifiant) const {
    return EtatDuServiceNT(identifiant) != EtatServiceNT::Absent;
  }

  struct ServiceTrouve {
    std::string identifiant;
    std::string titre;
  };
  // The maker's services whose title contains `critereTitre`; with an executable, only those that start it.
  std::vector<ServiceTrouve> ChercherServicesOrsolen(std::string_view critereTitre,
                                                     const std::filesystem::path& executable = {}) const;
  // True when every removal succeeded. `afficher` receives what became of each, when there was any.
  bool DesinstallerServicesOrsolen(std::string_view critereTitre,
                                   const std::function<void(std::string_view)>& afficher) const;

 private:
  bool Systemctl(std::vector<std::string> ordre) const;
  Lieux FLieux;
};
