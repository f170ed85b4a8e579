#pragma once

#include <list>
#include <memory>
#include <optional>

#include "http/aiguilleur.h"
#include "http/envoi.h"
#include "plateforme/boucle.h"
#include "plateforme/fichiers/tampon.h"

class TCanalHttp;
class TQoServeurHttp;

// What a connection needs while a request arrives or is answered. Idle ones have none.
struct TEchangeHttp {
  static constexpr std::size_t kCapaciteTampon = 4096;

  Tampon tampon{kCapaciteTampon};
  std::size_t reprise = 0;     // where the search for the end of the header goes on
  std::uint64_t aIgnorer = 0;  // bytes to come of a body that nobody reads

  // The request in progress.
  std::optional<TQoConnexionHttp> connexion;
  std::optional<TypeRefusRequete> refus;
  TAiguilleurHttp::Traitement traitement;
  std::size_t tailleCorps = 0;  // that the handler reads

  std::list<TEnvoiHttp> envois;           // the last one may still be in the making
  Atelier::Attente attente;               // for the helper thread
  void (TCanalHttp::*suite)() = nullptr;  // what goes on once it has done its part

  bool EstVide() const { return !connexion && envois.empty() && aIgnorer == 0 && tampon.Contenu().empty(); }
  std::size_t OctetsRetenus() const;
};

// The socket of a client: reads its requests one after the other and sends the answers in the same order.
//
// The socket tells each change once only (EPOLLET): while a handler waits in the event loop its connection stays quiet,
// and what came meanwhile is read when the handler has returned.
class TCanalHttp : public std::enable_shared_from_this<TCanalHttp> {
 public:
  TCanalHttp(TQoServeurHttp& serveur, ClientTcp client, Cardinal ident);

  void Surveiller();  // once it is shared
  void TimeOut();     // closes the connection when it has been idle for too long
  void Achever();     // answers what has arrived, then closes
  void Fermer();      // a handler on the stack ends first, then the memory is freed

  std::size_t OctetsRetenus() const { return FOctetsRetenus; }
  const TComptesVisiteurs::Compte& Compte() const { return FCompte; }
  Boucle::Horloge::time_point DerniereOperation() const { return FDerniereOperation; }

  void Rappeler();  // it has waited, and its visitor has a turn

  std::size_t Rang = 0;  // among the server's connections

 private:
  void SurEvenement(std::uint32_t evenements);
  void Avancer();
  void Servir();
  void AttendreSonTour();
  void Compter(std::size_t octets);
  void Imputer(TComptesVisiteurs::Compte compte);
  bool PeutServir() const;
  bool Recevoir();
  void Ecrire();
  void Reposer();

  bool RequeteEstComplete();
  void ServirRequete();
  bool CommencerRequete();
  void Accueillir();
  void ReserverCorps();
  void Repondre();
  void Composer();
  void Envoyer();
  void FinirRequete();
  void EchouerReponse(std::string_view message);
  void Attendre(void (TCanalHttp::*suite)());
  void Reprendre(const std::exception_ptr& erreur);
  void AbandonnerTravail(const std::exception_ptr& erreur);

  TQoServeurHttp& FServeur;
  Descripteur FPrise;
  TIPAddress FAdresse;
  Cardinal FIdent;
  Boucle::Abonnement FAbonnement;
  Boucle::Horloge::time_point FDerniereOperation;
  std::unique_ptr<TEchangeHttp> FEchange;
  std::size_t FOctetsRetenus = 0;     // as the server has counted them
  TComptesVisiteurs::Compte FCompte;  // of who asked last

  // Attendu: it waits until he has a turn again.
  enum class TypeTour { Libre, Attendu, Venu } FTour = TypeTour::Libre;

  bool FUtilise = false;    // bytes have passed since it opened
  bool FALire = false;      // the socket may hold bytes
  bool FFinRecue = false;   // the client sends nothing more
  bool FOccupe = false;     // a handler is on the stack, or the helper thread works for the answer
  bool FDerniere = false;   // to be closed once the answers have left
  bool FEnVidange = false;  // they have left; what still comes is dropped, so that the client gets to read them
};
