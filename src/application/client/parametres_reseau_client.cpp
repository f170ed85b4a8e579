#include "application/client/parametres_reseau_client.h"

namespace {

// False when the switch is absent. A switch that ends the line leaves the text as it is.
bool LireCommutateur(const TCmdLine& ligne, std::string_view commutateur, std::string& texte) {
  const auto valeur = ligne.ValeurParam(commutateur);
  if (valeur && !valeur->empty()) texte = *valeur;
  return valeur.has_value();
}

// Reads "-CT" and "-CA", or "-ST" and "-SA".
bool LireAdresseTcp(const TCmdLine& ligne, const std::string& pair, TParametresConnexionClient& parametres) {
  if (!LireCommutateur(ligne, pair + "T", parametres.PortTcpServeur)) return false;
  parametres.RechercheUdpActivee = false;
  parametres.AdresseIpServeur = "localhost";
  LireCommutateur(ligne, pair + "A", parametres.AdresseIpServeur);
  return true;
}

}  // namespace

bool TParametresReseauClientCx::Verifier() const {
  return (ModeConnexion == TypeModeConnexion::MC_Controleur ? ParametresConnexionAuControleur
                                                            : ParametresConnexionAuServeur)
      .Verifier();
}

void TParametresReseauClientCx::Lire(const TCmdLine& ligne) {
  if (ligne.ParamCount() == 1 && !EstCommutateurService(ligne.ParamStr(1))) {
    NomProfil = ligne.ParamStr(1);
    return;
  }
  LireCommutateur(ligne, "P", NomProfil);
  if (LireCommutateur(ligne, "CU", ParametresConnexionAuControleur.PortUdpServeur)) {
    ModeConnexion = TypeModeConnexion::MC_Controleur;
    ParametresConnexionAuControleur.RechercheUdpActivee = true;
  }
  if (LireAdresseTcp(ligne, "C", ParametresConnexionAuControleur)) ModeConnexion = TypeModeConnexion::MC_Controleur;
  if (LireAdresseTcp(ligne, "S", ParametresConnexionAuServeur)) ModeConnexion = TypeModeConnexion::MC_Serveur;
}

std::vector<std::string> TParametresReseauClientCx::ConstruireParametresLigneDeCommande(
    std::string_view nomProfil) const {
  const auto& controleur = ParametresConnexionAuControleur;
  const auto& serveur = ParametresConnexionAuServeur;
  std::vector<std::string> parametres{"-P", std::string(nomProfil)};
  const auto ajouter = [&](const auto&... textes) { (parametres.emplace_back(textes), ...); };
  if (ModeConnexion == TypeModeConnexion::MC_Serveur) {
    ajouter("-ST", serveur.PortTcpServeur, "-SA", serveur.AdresseIpServeur);
  } else if (controleur.RechercheUdpActivee) {
    ajouter("-CU", controleur.PortUdpServeur);
  } else {
    ajouter("-CT", controleur.PortTcpServeur, "-CA", controleur.AdresseIpServeur);
  }
  return parametres;
}
