#pragma once

#include <set>

#include "application/client/pilote.h"
#include "domaine/net_base.h"
#include "liaison/client/base_courante.h"
#include "liaison/client/client.h"
#include "liaison/utilisateurs/client_base_utilisateur.h"
#include "utilisateurs/identification.h"

// What the program lends to its connection.
struct EntourageClient {
  EnvironnementLien& Liens;
  TNetBaseCX& Base;
  IMachineEtatClient& Machine;
  const TParametresReseauClientCx& Parametres;
  IDialogue& Dialogue;
  TMulticastEventsManager& Evenements;
  std::filesystem::path DossierBases;  // the name of a received base stands for a file in there
};

// The connection of the web server to the main server, with or without windows: it does what each state of the machine
// asks, tells the machine what happens, and keeps the users and the timetable equal to the main server's. Whatever
// fails ends both links, closes the timetable and leaves one line in the journal.
class TNetClient : public IPiloteLiaison {
  // Whoever answers a search is taken for the controller: its orders reach the profiles until one is opened, and never
  // the timetable.
  Hote FPourLeControleur;

 public:
  explicit TNetClient(EntourageClient entourage);

  TGestionnaireInterlocuteurs Interlocuteurs;
  TQoClient ClientDonnees, ClientLicences;  // to the main server, to its controller
  TGestionBaseUtilisateurs Utilisateurs{modeCli};
  TGestionUtilisateurConnecte Connecte;
  TSaisieIdentification Saisie{Connecte};  // holds the account
  TGestionnaireFichier& Fichier() { return FFichier; }

  TMulticastEvent<> SurLoginSaisi;
  TMulticastEvent<> SurBaseLue;  // before it is published; a handler may wait for the main server
  TMulticastEvent<> SurPublication;
  TMulticastEvent<> SurSuspension;  // at once: the timetable may close in any later turn
  TMulticastEvent<std::string> SurEchec;

  // Published, and each change is applied as it comes: the time to call services.
  bool EstAJour() const { return FPubliee && !ClientDonnees.GetMaJBaseVerrouillee(); }
  bool ModificationsAutorisees() const;  // by the access that was granted, and not while the server works alone
  const TypeProfilServeur* ProfilEnCours() const;  // null without one
  void Arreter();                                  // the program ends
  void Abandonner();                               // the user disconnects, or stops the search

  // A server that owes an answer and is silent for so long is given up; six times as long when it owes the base.
  std::chrono::milliseconds Patience{30'000};
  // One that has said that it stops is missed after so long.
  std::chrono::milliseconds DureeRedemarrage{60'000};

  const TParametresReseauClientCx& ParametresReseau() const override { return FEntourage.Parametres; }
  bool EnErreur(Pair) const override { return FEnErreur; }
  bool CompteRefuse() const override { return FCompteRefuse; }
  void EffacerErreurs() override { FEnErreur = FCompteRefuse = false; }
  void Connecter(Pair pair, Protocole protocole) override;
  void Deconnecter(Pair pair) override { Client(pair).Desactiver(); }
  void DemanderInfosProfilsServeurs() override;
  void OuvrirProfil(std::string_view nom) override;
  void NoterProfilEnCours() override;
  void NoterUtilisateurConnecte() override;
  bool EnvoyerIdentification(Pair pair) override;
  void DemanderBase() override { ClientDonnees.DemanderStream(StreamBase); }
  void Publier() override;

 private:
  TQoClient& Client(Pair pair) { return pair == Pair::Serveur ? ClientDonnees : ClientLicences; }
  TQoClient& ClientActif() { return ClientDonnees.ActifTcp() ? ClientDonnees : ClientLicences; }
  void Brancher(Pair pair);
  void BrancherFlux();
  void Ensuite(TQoClient& client, Tache tache);
  bool Reussi(TQoClient& client, const IResultat& erreur);
  void TraiterReponseLogin(Pair pair, const ReponseLogin& reponse);
  void LireBase(std::string_view flux);
  void LireInfosUtilisateur(std::string_view flux);
  void Veiller();
  void Suspendre();
  void Echouer(const std::string& message);

  const EntourageClient FEntourage;
  ClientBaseUtilisateur FClientUtilisateurs;
  BaseCourante FBaseCourante;
  TGestionnaireFichier FFichier;
  const std::shared_ptr<bool> FVivant = std::make_shared<bool>();

  TParametresConnexionClient FServeurDuProfil;  // where the controller said that it is
  bool FPubliee = false, FEnErreur = false, FCompteRefuse = false, FEnEchec = false;
  std::string FDernierEchec;  // with its priority: the journal is told once
  Boucle::Abonnement FVeille;
  Boucle::Horloge::time_point FSansDette;  // when the server last owed nothing
  Boucle::Horloge::time_point FRetourPrevu;
};
