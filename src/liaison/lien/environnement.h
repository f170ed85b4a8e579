#pragma once

#include <deque>

#include "application/journaux/journal_evenements.h"
#include "fondation/objets/multicast_event.h"
#include "liaison/lien/ordres_lien.h"
#include "plateforme/atelier.h"
#include "plateforme/reseau/point_terminal.h"

class TTraceSimple;

struct TypeTraceProtocole {
  std::chrono::system_clock::time_point Instant;
  Cardinal OrdreID;
  std::string_view OrdreStr;
  TIPEndPoint Adresse;
  Integer IdentClient;
  bool EnEmission = false;  // only what is received is recorded

  TDateTime LaDate() const;
};

// The last orders that the links of the program have received, the oldest first.
class TXiTraceProtocole {
 public:
  static constexpr std::size_t kNombreMax = 2000;

  void EnregistrerTraceProtocole(const TypeOrdreReseau& ordre, TIPEndPoint adresse, Integer identConnexion);
  const std::deque<TypeTraceProtocole>& Traces() const { return FTraces; }
  TMulticastEvent<> SurChangement;

 private:
  std::deque<TypeTraceProtocole> FTraces;
};

// What the links of one program share.
class EnvironnementLien {
 public:
  EnvironnementLien(Boucle& boucle, IJournalEvenements& journal);

  Boucle& LaBoucle;
  Atelier Travaux;  // names to resolve, bases to compress, documents to encipher
  TXiTraceProtocole Protocole;
  TTraceSimple* TraceReseau = nullptr;
  TTraceSimple* TraceTempsTransfertFlux = nullptr;
  Cardinal TaillePaquetsFlux = 64 << 10;
  std::size_t TailleMaxFlux = 1 << 30;  // once inflated

  void Journaliser(const Texte& priorite, std::string_view description, std::string_view details = {});
  // What a peer did wrong. It could fill the disk with such lines: a few a minute are written.
  void SignalerAnomalie(TIPEndPoint pair, std::string_view description);

 private:
  IJournalEvenements& FJournal;
  Boucle::Horloge::time_point FDebutMinute;
  int FAnomalies = 0;  // since then
};
