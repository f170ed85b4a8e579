#pragma once

#include "fondation/serialisation/octets_partages.h"
#include "liaison/lien/communication_ip.h"
#include "plateforme/fichiers/fichiers.h"

// One end of a TCP link, a client's or the server's. It serves one connection after the other.
class TCommunicationTcp : public TCommunicationIp {
 public:
  explicit TCommunicationTcp(EnvironnementLien& environnement) : TCommunicationIp(environnement) {}

  void Adopter(Descripteur prise, TIPEndPoint pair);  // a connection that is made
  // With a cause, the peer is told first. Nothing happens on a closed link.
  void Desactiver(TypeModeDeconnexionApplicatif cause, std::string_view motif = {});
  bool Actif() const { return static_cast<bool>(FPrise); }
  TIPEndPoint Pair() const { return FPair; }
  // Grows at each closing: who has waited learns from it whether this is still the same connection.
  std::uint64_t Generation() const { return FGeneration; }

  // Sending never fails and calls nobody: a closed link drops the order, a broken one closes in a later turn.
  template <typename Charge>
  void EnvoyerOrdre(const OrdreLien<Charge>& ordre, const std::type_identity_t<Charge>& charge = {},
                    std::string_view suite = {}) {
    EnvoyerOctets(ordre, OctetsDe(charge), suite);
  }
  void EnvoyerOctets(const TypeOrdreReseau& ordre, std::string_view tete, std::string_view suite = {});
  // When `suite` is large the helper thread makes the frame. What is sent meanwhile leaves behind it.
  void EnvoyerGrandOrdre(const TypeOrdreReseau& ordre, Octets tete, OctetsPartages suite);
  void EmettreEnveloppe(std::string_view enveloppe);  // of ComposerEnveloppe: several links may share one

  // From now on what leaves is enciphered, and what comes may be.
  void SetInfosFlux(std::string_view clef) { FCrypteur.emplace(clef); }
  void InitialiserInfosFlux() { FCrypteur.reset(); }
  bool RefuseEnClair = false;  // what comes without the key is ignored
  // What a peer may make this end hold: one frame, and what it does not read.
  void Limiter(Cardinal tailleTrame, std::size_t tailleFile);
  // From a handler: the frames behind its own wait for another turn of the loop.
  void CederLaMain() { FCede = true; }
  std::function<bool()> EstSonTour;  // asked before each series of frames, and again in the next turn when it says no

  Integer IdentConnexion = 0;                                  // in the header of what leaves
  std::chrono::milliseconds KeepAlive{0};                      // a link silent for so long sends CM_NUL; 0: never
  std::function<void(std::string_view motif)> SurDeconnexion;  // once for each connection
  std::function<void()> SurTramePerdue;                        // the link stays, unless this closes it
  // On the helper thread that has opened a large frame: may read the order in it, and touch nothing of the program's.
  std::function<void(Trame& trame)> LireAilleurs;
  Boucle::Horloge::time_point DerniereReception() const { return FDerniereReception; }

 private:
  void TraiterEvenements(std::uint32_t evenements);
  bool LireSocket();
  void TraiterFluxRecu();
  void PrevoirReprise(bool resteDesTrames);
  void Livrer(LecteurTrames::Lecture lecture, const Trame& trame);
  void Ouvrir(std::shared_ptr<LecteurTrames> grande);
  void Surveiller();
  void Ecouler();
  void Rompre(std::string motif);
  void Veiller();

  Descripteur FPrise;
  Boucle::Abonnement FSurveillance, FReprise, FRupture, FTimerKeepAlive;
  TIPEndPoint FPair;
  std::uint64_t FGeneration = 0;
  std::optional<TClassCryptageClientServeur> FCrypteur;

  LecteurTrames FLecteur;
  bool FCede = false;
  std::shared_ptr<bool> FOuverture;    // lives while a large frame is being opened
  Octets FFile;                        // to send, from FEnvoyes on
  Octets FDerriere;                    // what follows the frame that is being made
  std::shared_ptr<bool> FPreparation;  // lives meanwhile
  std::size_t FEnvoyes = 0, FTailleMaxFile = kTailleMaxTrame;
  bool FAttendEcriture = false;
  Boucle::Horloge::time_point FDerniereReception, FDerniereEmission;
};

// Small payloads gain nothing from being compressed, and the pieces of a stream are already.
EffortZlib EffortPour(const TypeOrdreReseau& ordre, std::size_t taille);
