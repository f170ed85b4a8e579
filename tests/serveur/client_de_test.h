#pragma once

#include "application/client/machine_etat_client.h"
#include "application/information_application.h"
#include "liaison/client/net_client.h"
#include "moteur/fichiers/formats.h"
#include "services/listes.h"

// Keeps what would be written.
struct JournalEnMemoire : IJournalEvenements {
  void AjoutCategorie(std::string_view, TCategorie) override {}
  void AjoutEvenement(std::string_view, std::string_view priorite, std::string_view description,
                      std::string_view details, Cardinal) override {
    Erreurs += priorite == RS_PrioriteErreur();
    Texte.append(description).append(" (").append(details).append(")\n");
  }
  std::string Texte;
  int Erreurs = 0;
};

// The web server's end of the link, without a site. After a failure it tries again within milliseconds.
struct ClientDeTest {
  ClientDeTest(Boucle& boucle, const std::filesystem::path& dossier)
      : Liens(boucle, Journal),
        Trace({.nom = "EtatsClient", .journal = {.fichier = dossier / "Etats.traces"}}),
        Machine(boucle, Trace),
        Net({Liens, NetBase, Machine, Parametres, Dialogue, Evenements, dossier}) {
    Net.ClientLicences.SocketUdp.AdressesRecherche = {TIPAddress::Loopback()};
  }
  ~ClientDeTest() {
    NetBase.SetProxiesServicesDistants(nullptr);
    NetBase.SetProxiesServicesLocaux(nullptr);
  }

  // To the main server on this port, unless Parametres name a profile: then as they say.
  void Connecter(std::uint16_t port, std::string_view login = "SPR", std::string_view motDePasse = "") {
    if (Parametres.NomProfil.empty()) Parametres.ModeConnexion = TypeModeConnexion::MC_Serveur;
    Parametres.ParametresConnexionAuServeur.AdresseIpServeur = "127.0.0.1";
    Parametres.ParametresConnexionAuServeur.PortTcpServeur = std::to_string(port);
    Net.Saisie.Retenir(login, motDePasse);
    Machine.Demarrer(Net, Pilote, true);
  }
  TInterlocuteur& Serveur() { return Net.ClientDonnees.Interlocuteur; }

  JournalEnMemoire Journal;
  TDialogueSansFenetre Dialogue;
  TMulticastEventsManager Evenements;
  TParametresReseauClientCx Parametres;
  TBaseXiCX Base{0};
  TNetBaseCX NetBase{Base,
                     {.VersionEcriture = GetInformationApplicationCX().Version,
                      .Formats = &ListeNetFormatterClassCX(),
                      .Journal = &Journal}};
  EnvironnementLien Liens;
  TTraceSimple Trace;
  TImplMachineEtatServeurHttp Machine;
  TNetClient Net;
  TPiloteSansFenetre Pilote{Liens.LaBoucle, Net, {std::chrono::milliseconds(2), std::chrono::milliseconds(200)}};
  AbonnementEvenement Services = Net.SurBaseLue.Add([this] {
    InstallerServicesLocaux(NetBase, Net.Connecte);
    InstallerServicesDistants(NetBase, Net.Connecte, Serveur());
  });
};
