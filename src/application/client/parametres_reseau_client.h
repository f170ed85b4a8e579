#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "application/client/parametres_connexion.h"
#include "application/langues/traductions.h"
#include "application/reglages/registre_application.h"
#include "application/systeme/ligne_de_commande.h"

inline constexpr Texte RS_PortInutilisable{
    "EtageLiaison_RS_PortInutilisable",
    "Le port du serveur principal n'est pas valide : indiquez un numéro de 1 à 65535."};

enum class TypeModeConnexion {
  MC_Controleur,  // the controller tells where the main server is
  MC_Serveur,     // the main server itself
};

// How the program reaches the main server, and the server profile that it opens there.
struct TParametresReseauClientCx {
  TParametresConnexionClient ParametresConnexionAuControleur{.ConnexionTcpAutomatique = true};
  TParametresConnexionClient ParametresConnexionAuServeur{.RechercheUdpActivee = false};
  TypeModeConnexion ModeConnexion = TypeModeConnexion::MC_Controleur;
  std::string NomProfil;  // empty: the user chooses
  bool VerrouillageAutomatique = true;

  bool Verifier() const;  // false: RS_PortInutilisable
  // Each takes what its source gives and keeps the rest.
  void Lire(const TCmdLine& ligne);
  void Lire(TRegistreApplication& registre);
  void Ecrire(TRegistreApplication& registre) const;
  // The parameters that make another start reach the same server and open this profile.
  std::vector<std::string> ConstruireParametresLigneDeCommande(std::string_view nomProfil) const;

  bool operator==(const TParametresReseauClientCx&) const = default;
};
