#include "serveurhttp/etage_serveur_http.h"

#include <system_error>

#include "domaine/documents/fichier_externe.h"

namespace {

constexpr Texte RS_SiteOuvert{"EtageServeurHttp_RS_SiteOuvert", "Le site est ouvert : http://localhost:%d/"};
constexpr Texte RS_PortOccupe{"EtageServeurHttp_RS_PortOccupe",
                              "Le port %d est déjà utilisé par un autre programme : choisissez-en un autre."};
constexpr Texte RS_PortReserve{"EtageServeurHttp_RS_PortReserve",
                               "Le port %d est réservé aux services du système : %d le remplace."};

// For those who start the program by hand, without the right to take the usual port.
constexpr std::uint16_t kPortDeRemplacement = 8080;

}  // namespace

void EtageServeurHttp::Initialiser() {
  FSite.emplace(FApplication, FBase.Base());
  if (!FBase.NetBase().EstChargee()) return;
  TBaseXiCX& base = FBase.NetBase().BaseXiCX();
  base.FichierExterne.SetInstanciateurConfiguration(ConfigurationFichierExterneSansServeur);
  FSite->Fichiers->Chemins.Ajouter(base.FichierExterne.GetRepertoireRacinePrincipalPourGenre(GenreDocumentJoint));
  FDocuments.emplace(*FSite->Fichiers, base);
  FSite->Publier(FBase.NetBase().NomBase());
}

void EtageServeurHttp::Lancer() {
  if (OuvertureAuLancement) Ouvrir();
}

void EtageServeurHttp::Ouvrir() {
  const std::optional<std::uint16_t>& impose = FApplication.Developpeur.Port;
  const std::uint16_t port = impose ? *impose : FSite->PortDesParametres();
  try {
    Demarrer(port);
  } catch (const std::system_error& erreur) {
    if (erreur.code() != std::errc::permission_denied || FApplication.LigneDeCommande().EstLanceCommeService()) throw;
    FApplication.GetDialogue().Informer(FApplication.Nom(), RS_PortReserve(port, kPortDeRemplacement));
    Demarrer(kPortDeRemplacement);
  }
  FApplication.GetDialogue().Informer(FApplication.Nom(), RS_SiteOuvert(FSite->Serveur.Port()));
}

void EtageServeurHttp::Demarrer(std::uint16_t port) {
  try {
    FSite->DemarrerPublication(port);
  } catch (const std::system_error& erreur) {
    if (erreur.code() == std::errc::address_in_use) throw std::runtime_error(RS_PortOccupe(port));
    throw;
  }
}

bool EtageServeurHttp::Fermer() {
  FSite->ArreterPublication();
  return FSite->Serveur.NombreConnexions() == 0;
}

void EtageServeurHttp::Finaliser() noexcept {
  FDocuments.reset();
  FSite.reset();
}
