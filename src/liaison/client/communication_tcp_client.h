#pragma once

#include "liaison/client/requetes_activation.h"
#include "liaison/lien/communication_tcp.h"

// The socket of a client: it calls the server, or waits to be called by it, and can wait for the answer to a link
// order.
class TCommunicationTcpClient : public TCommunicationTcp, public RequetesActivation {
 public:
  explicit TCommunicationTcpClient(EnvironnementLien& environnement);

  // Neither waits, and each first ends what was going on. `adresse`: numbers or a name; `port`: a number or a service.
  void Connecter(const std::string& adresse, const std::string& port);
  // For one connection; its port, 0 when somebody objects. Throws EExceptionReseau.
  std::uint16_t Ecouter(TIPAddress adresse, const std::string& port);
  // An attempt too. False when somebody objects.
  bool Fermer(TypeModeDeconnexionApplicatif cause = MDA_Aucun, std::string_view motif = {},
              Desactivation mode = Desactivation::Demandee);

  std::function<void()> SurConnexion;
  std::function<void(const std::string& message)> SurErreurSocket;  // no connection was made
  int CodeErreur() const { return FCodeErreur; }                    // errno of the last attempt

  // Sends, and waits until a handler ends the wait, for `tempsMax` when there is one, and never beyond the connection.
  // False at once where nobody may wait, and within another such wait.
  bool EnvoyerOrdreSynchrone(const TypeOrdreReseau& ordre, std::string_view charge,
                             std::optional<std::chrono::milliseconds> tempsMax = {});
  void TerminerOrdreSynchrone(const TypeOrdreReseau& ordre, bool reussi);  // no effect unless that one is waited for

 private:
  void Appeler(TIPEndPoint serveur);
  void Conclure(Descripteur prise, TIPEndPoint serveur);
  void Echouer(int code, std::string_view detail);

  std::string FDistant;              // as it was asked for
  std::shared_ptr<bool> FRecherche;  // lives while a name is being resolved
  Descripteur FTentative;            // connecting, or listening
  Boucle::Abonnement FSurveillanceTentative;
  int FCodeErreur = 0;
  const TypeOrdreReseau* FOrdreSynchrone = nullptr;
  std::optional<bool> FIssueSynchrone;
};
