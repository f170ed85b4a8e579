#pragma once

#include <list>

#include "domaine/net_base_proprietaire.h"
#include "liaison/lien/communication_udp.h"
#include "liaison/ordres/interlocuteurs.h"
#include "liaison/serveur/frequence.h"
#include "liaison/serveur/session_client.h"
#include "utilisateurs/gestion_utilisateur_connecte.h"

// The main server's end of all links: it lets clients in, executes their orders and sends them what changes.
class LienServeur : private ICommuniquantReseau {
 public:
  LienServeur(EnvironnementLien& environnement, TNetBaseProprietaire& base, TComptesServeur& comptes,
              TGestionUtilisateurConnecte& connecte);
  ~LienServeur() override;

  EnvironnementLien& Environnement;
  TNetBaseProprietaire& Base;
  TComptesServeur& Comptes;
  Frequence<TIPAddress> Echecs;                   // to log in
  Frequence<std::string> RefusNotes;              // for each account, in the journal
  std::chrono::milliseconds AttenteRefus{5'000};  // of who has failed too often

  Hote Programme;                   // what the orders of the clients find: the timetable, and what else is offered here
  TInterlocuteurReseau TousLogues;  // tells the clients that are logged in; none of them answers

  // For connections, and for searches on the same number. Answers the port; throws an EExceptionReseau.
  std::uint16_t Ecouter(TIPEndPoint local);
  void Arreter();                       // the clients are told
  void DeconnecterLesComptesRetires();  // in a later turn: who has removed his own still gets his answer
  const TypeEnvoiHostServeur& Host() const { return FHost; }
  std::size_t NombreClients() const;
  // Those who have not logged in take turns, a few of them in each turn of the loop: nobody else waits for them.
  bool EstLeTourDe(Integer inconnu);

  // Clients that load the timetable together share it: writing it holds up all others.
  std::shared_ptr<const ImageBase> ImageActuelle();

  // What clients send in a large frame is offered to it on a helper thread: null for an order that this is not for.
  std::function<std::shared_ptr<TOrdreReseau>(std::string_view requete)> LireAilleurs;

  // One processing, in the name of that user; 0 has every right. When it returns or throws, what it has changed is on
  // disk and on its way to the clients.
  void Traiter(const std::function<void()>& traitement, Cardinal identCompte = 0);
  // Memory and disk may differ: no client is served any more, and the program must end.
  std::function<void(const EResultat&)> SurArretNecessaire;

 private:
  IResultat EnvoyerOrdreReseauSynchrone(const EnvoiOrdre& envoi) override;
  IResultat EnvoyerOrdreReseauAsynchrone(const EnvoiOrdre& envoi) override;
  bool ActifTcp() const override { return true; }
  bool ModeExclusif() const override { return false; }

  void RepondreAuxRecherches(TIPEndPoint local);
  void SurveillerEcoute();
  void Accepter();
  void FairePlace();

  TGestionUtilisateurConnecte& FConnecte;
  TypeEnvoiHostServeur FHost;
  Descripteur FEcoute;
  Boucle::Abonnement FSurveillance, FMenage, FRetraits;
  TCommunicationUdp FSocketUdp;
  Frequence<TIPAddress> FRecherches;
  std::list<SessionClient> FSessions;  // the oldest first; closed ones go in a later turn
  Integer FDernierIdent = 0;
  std::size_t FInconnus = 1;  // connections that had not logged in when the last one came, with it
  std::size_t FNombreTours = 0;
  Boucle::Horloge::time_point FTour;
  std::shared_ptr<ImageBase> FImage;  // until the next change
  const std::shared_ptr<bool> FVivant = std::make_shared<bool>();
};
