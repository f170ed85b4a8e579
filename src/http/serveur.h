#pragma once

#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "http/aiguilleur.h"
#include "http/canal.h"
#include "http/compression.h"
#include "http/tours.h"
#include "plateforme/atelier.h"
#include "plateforme/boucle.h"
#include "plateforme/reseau/prises.h"

// Whether connections stay open after an answer. Stored in the settings file: do not reorder.
enum class TypeGestionKeepAlive {
  MKA_Automatique,  // as the client asks
  MKA_ForcerKeepAlive,
  MKA_ForcerDeconnexion
};

// Hears what happens to the server: the journals.
class IEcouteurServeurHttp {
 public:
  virtual ~IEcouteurServeurHttp() = default;
  virtual void SurActivation() {}
  virtual void SurErreurActivation(const std::exception&) {}
  virtual void SurDesactivation() {}
  virtual void SurEnteteRequete(const TQoConnexionHttp&) {}   // GET or POST, before its handler
  virtual void SurDonneesRequete(const TQoConnexionHttp&) {}  // the body of a POST has arrived
  // `entete` is the header block that leaves, `reponse` still holds the body as it was composed.
  virtual void SurReponse(const TQoConnexionHttp&, const TReponseHttp& /*reponse*/, std::string_view /*entete*/) {}
};

// The web server. Its handlers, its sockets and its timers live on one event loop.
class TQoServeurHttp {
 public:
  explicit TQoServeurHttp(Boucle& boucle);
  ~TQoServeurHttp();

  // Port 0 takes a free one. Throws std::system_error when the port is taken.
  void Start(TIPAddress adresse, std::uint16_t port);
  // No new connection. Requests that have arrived are still answered: NombreConnexions() goes down to 0 then.
  void Stop();
  bool Started() const { return FEcoute.has_value(); }
  std::uint16_t Port() const { return PortLocal(FEcoute->prise); }
  std::size_t NombreConnexions() const { return FCanaux.size(); }

  // Those on other machines whose X-Forwarded-For is believed; false when the text is not right, see TPlagesAdressesIp.
  bool SetProxysAutorises(std::string_view plages) { return FProxysAutorises.Initialiser(plages); }
  bool EstUnProxy(TIPAddress adresse) const { return adresse.IsLoopback() || FProxysAutorises.Contient(adresse); }

  // What all connections together hold, in memory or on disk: requests that arrive, answers that have not left. Beyond
  // the bound, connections of the visitor who holds most are closed, among strangers if these hold more than half.
  std::size_t OctetsRetenus() const { return FOctetsRetenus; }
  static constexpr std::size_t kOctetsRetenusMax = 80 << 20;
  std::size_t OctetsRetenusMax = kOctetsRetenusMax;

  TComptesVisiteurs Comptes;
  TAiguilleurHttp Aiguilleur;
  TGestionnaireCompresseursHttp GestionnaireCompresseurs;
  TypeGestionKeepAlive GestionKeepAlive = TypeGestionKeepAlive::MKA_Automatique;
  std::shared_ptr<IEcouteurServeurHttp> Journaux;

  // Idle connections are closed, looked for at this interval (read by Start).
  std::chrono::milliseconds IntervalleDePurgeDesConnexions = std::chrono::seconds(20);
  std::chrono::milliseconds TempsDeTimeOutSocketOuvertInutilise = std::chrono::seconds(61);  // before any request
  std::chrono::milliseconds TempsDeTimeOut = std::chrono::seconds(301);

  // Called for every POST before its route is looked for; may change `Chemin`.
  std::function<void(TQoConnexionHttp&)> SurEvenementPostSurCommunicationAvecServeur;

 private:
  friend class TCanalHttp;
  struct Ecoute {
    Descripteur prise;
    Boucle::Abonnement abonnement;
  };

  void Accepter(int auPlus);
  void ControlerTimeOutConnexions();
  void Delester();
  bool LibererDescripteurs();
  void Oublier(TCanalHttp& canal);
  bool ResteOuverte(const TQoConnexionHttp& connexion) const;

  // Buffers of connections that have become idle, for the next ones.
  std::unique_ptr<TEchangeHttp> PrendreEchange();
  void RendreEchange(std::unique_ptr<TEchangeHttp> echange);

  Boucle& FBoucle;
  Atelier FAtelier;
  std::optional<Ecoute> FEcoute;
  Boucle::Abonnement FPause;  // runs while the system has no descriptor for another client
  Boucle::Abonnement FPurge;
  std::vector<std::shared_ptr<TCanalHttp>> FCanaux;
  TToursHttp FTours{FBoucle};
  std::vector<std::unique_ptr<TEchangeHttp>> FEchangesLibres;
  Cardinal FDernierIdent = 0;
  std::size_t FOctetsRetenus = 0;
  TPlagesAdressesIp FProxysAutorises;
};
