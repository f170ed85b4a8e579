#pragma once

#include <map>

#include "liaison/client/requetes_activation.h"
#include "liaison/lien/communication_udp.h"

// A server that has answered the search.
struct TypeServeur {
  TIPEndPoint Adresse;
  Integer IdentConnexion = 0;
  bool Visible = false;  // it has described itself:
  std::uint16_t PortTCPEcoute = 0;
  std::string Host, Fichier;
  TypeVersion VersionBase;
};

// Searches the servers of the local network, and of this machine, and forgets those that fall silent.
class TCommunicationUdpClient : public RequetesActivation {
 public:
  TCommunicationUdpClient(EnvironnementLien& environnement, const TypeEnvoiHostClient& host);

  void Activer(const std::string& portServeur);  // throws an EExceptionReseau
  bool Desactiver(TypeModeDeconnexionApplicatif cause = MDA_Aucun, Desactivation mode = Desactivation::Demandee);
  bool Actif() const { return FSocket.Actif(); }

  std::vector<TypeServeur> ServeursPresents() const;  // the visible ones first, by their file
  TMulticastEvent<> SurChangementServeursPresents;
  TMulticastEvent<Integer> SurSuppressionInfosDistant;
  std::function<void(TIPEndPoint, const TypeEnvoiHostServeur&)> SurReceptionHostServeur;

  // A server that listens on the loopback address hears no broadcast.
  std::vector<TIPAddress> AdressesRecherche{TIPAddress::Loopback(), kAdresseDiffusion};
  std::chrono::milliseconds PeriodeRecherche{5000}, DelaiOubli{20000};

 private:
  struct Present : TypeServeur {
    LecteurTrames Lecteur;
    Boucle::Abonnement TimerInactivite;
  };

  void DemanderServeursPresents(std::uint16_t port);
  LecteurTrames* NoterActivite(TIPEndPoint emetteur);
  void TraiterEnvoiHost(const Reception& reception);
  void Supprimer(TIPEndPoint adresse);
  TypeInfosEchange EchangeAvec(TIPEndPoint adresse) const;

  TCommunicationUdp FSocket;
  const TypeEnvoiHostClient FHost;
  Boucle::Abonnement FTimerDemandeDePresence;
  std::map<TIPEndPoint, Present> FPresents;
  Integer FIdentConnexion = 1;  // of the next one
};
