#pragma once

#include "web/saisies/buffer_saisie.h"

class TBaseXi;
class TNetClient;

// Hands the entries to the main server, one at a time and each at most once. It needs no thread: pages are served
// while a call waits for its answer. What is left at its end goes to the journal.
class THttpThreadSaisieClientLeger {
 public:
  THttpThreadSaisieClientLeger(Boucle& boucle, THttpBufferSaisieClientLeger& buffer, TNetClient& client,
                               const TBaseXi& base);
  ~THttpThreadSaisieClientLeger();

  // Their author learns it by `suite`, until which the files stay.
  std::function<void(const TDictionnaireFlux& fichiers, Tache suite)> SurFichiersEnregistres;

  void Reveiller();
  // The program is about to end: nothing new is taken. True once all is sent that can be.
  bool Arreter();

 private:
  bool ServeurDisponible() const;
  void Execute();
  std::optional<EchecSaisie> TraiterSaisie(const TypeEnregistrementRequeteHttp& saisie);
  void Conclure(std::optional<EchecSaisie> echec);

  Boucle& FBoucle;
  THttpBufferSaisieClientLeger& FBuffer;
  TNetClient& FClient;
  const TBaseXi& FBase;

  const std::shared_ptr<bool> FEstReveille = std::make_shared<bool>();  // a task is on its way, or at work
  Boucle::Abonnement FNouvelEssai, FDelaiArret;
  bool FDelaiArretEcoule = false;
};
