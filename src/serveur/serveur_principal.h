#pragma once

#include "liaison/serveur/lien_serveur.h"
#include "liaison/utilisateurs/serveur_base_utilisateur.h"
#include "serveur/saisies/net_base_ecoutee.h"
#include "serveur/saisies/reception_saisies.h"

// The main server of one timetable: the owner of its file and of its accounts, and the services that change them.
// Whatever else clients may order is offered to them through Lien.Programme.
class ServeurPrincipal {
 public:
  // Opens the base and the accounts beside it. Throws, with a text for the administrator, when it cannot.
  ServeurPrincipal(Boucle& boucle, IJournalEvenements& journal, const std::filesystem::path& fichier);
  ~ServeurPrincipal();

  std::uint16_t Ecouter(TIPEndPoint local);  // answers the port

  EnvironnementLien Liens;
  TComptesServeur Comptes;
  TBaseXiCX Base{0};
  NetBaseEcoutee NetBase;
  TGestionUtilisateurConnecte Connecte;  // whoever gave the order in progress
  LienServeur Lien;
  ReceptionSaisies Saisies{NetBase, Base, Connecte};

 private:
  void Ouvrir(const std::filesystem::path& fichier);

  TGestionnaireIdentificationReseau FOffres;
  ServeurBaseUtilisateur FUtilisateurs;
};

// Those of the base in that file, which must exist. The profile has the base's name.
TComptesServeur OuvrirComptes(const std::filesystem::path& fichier);

// For whoever finds that they are new.
inline constexpr Texte RS_ComptesNouveaux{
    "ServeurPrincipal_RS_ComptesNouveaux",
    "Le fichier des comptes manquait : il est créé, et le superviseur SPR n'a pas de mot "
    "de passe. Remettez en place le fichier %s sauvegardé, ou lancez --compte SPR."};
