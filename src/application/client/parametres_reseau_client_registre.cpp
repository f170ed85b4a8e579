#include <cstdio>

#include "application/client/parametres_reseau_client.h"
#include "types/temps/dates.h"

using enum TypeOrdreLectureClefs;

namespace {

constexpr std::string_view kDerniereSauvegarde = "Derniere Sauvegarde";

std::string CleConnexion(const TRegistreApplication& registre) { return registre.RacineRegistre() + "Connexion"; }

// "05/09/2011 08:30:00"; what cannot be read is older than everything.
TDateTime DateDeSauvegarde(const TRegistre& registre, Branche branche, std::string_view cle) {
  const std::string texte = registre.LireClefStr(branche, cle, kDerniereSauvegarde).value_or("5/2/2007 00:00:00");
  const std::size_t blanc = texte.find(' ');
  const auto jour = LireDate(std::string_view(texte).substr(0, blanc));
  if (!jour || blanc == std::string::npos) return jour.value_or(TDateTime());
  ChampsDate champs = DecoderDate(*jour);
  const int lus = std::sscanf(texte.c_str() + blanc, "%2d:%2d:%2d", &champs.heures, &champs.minutes, &champs.secondes);
  return lus == 3 ? TryEncoderDate(champs).value_or(TDateTime()) : TDateTime();
}

}  // namespace

void TParametresReseauClientCx::Lire(TRegistreApplication& registreApplication) {
  const TRegistre& registre = registreApplication.Registre();
  const std::string cle = CleConnexion(registreApplication);
  // The branch that was saved last wins: a user may not always write the settings of the machine.
  const auto ordre =
      DateDeSauvegarde(registre, Branche::Utilisateur, cle) > DateDeSauvegarde(registre, Branche::Machine, cle)
          ? OLC_MachineUser
          : OLC_UserMachine;
  const auto lire = [&](std::string_view nom, std::string& texte) {
    texte = registre.LireClefsStr(cle, nom, texte, ordre);
  };

  // Older versions only knew whether to search.
  const bool recherche = registre.LireClefsInt(cle, "Activer Recherche UDP", 1, OLC_MachineUser) != 0;
  const Integer mode = registre.LireClefsInt(cle, "Mode Connexion Serveur", recherche ? 0 : 1, ordre);
  ModeConnexion = mode >= 2 ? TypeModeConnexion::MC_Serveur : TypeModeConnexion::MC_Controleur;
  ParametresConnexionAuServeur.RechercheUdpActivee = false;
  lire("Adresse IP du Serveur", ParametresConnexionAuServeur.AdresseIpServeur);
  lire("Port TCP du Serveur", ParametresConnexionAuServeur.PortTcpServeur);
  ParametresConnexionAuControleur.RechercheUdpActivee = mode == 0;
  lire("Port UDP serveur de licences", ParametresConnexionAuControleur.PortUdpServeur);
  lire("Port TCP serveur de licences", ParametresConnexionAuControleur.PortTcpServeur);
  lire("Adresse IP du serveur de licences", ParametresConnexionAuControleur.AdresseIpServeur);
  VerrouillageAutomatique =
      registre.LireClefsInt(cle, "Verrouillage automatique actif", VerrouillageAutomatique, ordre) != 0;
}

void TParametresReseauClientCx::Ecrire(TRegistreApplication& registre) const {
  const bool recherche = ParametresConnexionAuControleur.RechercheUdpActivee;
  const Integer mode = ModeConnexion == TypeModeConnexion::MC_Serveur ? 2 : recherche ? 0 : 1;
  registre.Registre().EcrireClefs(
      CleConnexion(registre), {{std::string(kDerniereSauvegarde), FormaterDate("dd/mm/yyyy hh:nn:ss", Maintenant())},
                               {"Adresse IP du Serveur", ParametresConnexionAuServeur.AdresseIpServeur},
                               {"Port TCP du Serveur", ParametresConnexionAuServeur.PortTcpServeur},
                               {"Port UDP serveur de licences", ParametresConnexionAuControleur.PortUdpServeur},
                               {"Port TCP serveur de licences", ParametresConnexionAuControleur.PortTcpServeur},
                               {"Adresse IP du serveur de licences", ParametresConnexionAuControleur.AdresseIpServeur},
                               {"Mode Connexion Serveur", mode},
                               {"Verrouillage automatique actif", Integer{VerrouillageAutomatique}}});
}
