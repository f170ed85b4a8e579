#pragma once

#include <atomic>
#include <thread>

#include "plateforme/reseau/prises.h"

// The network between one client and the main server. Its port stays the same when that of the server changes.
class Relais {
 public:
  explicit Relais(const std::atomic<std::uint16_t>& portServeur) : FPortServeur(portServeur) {}

  std::uint16_t Port() const { return PortLocal(FEcoute); }

  // What is held back passes when the relay opens again, and is lost when it is cut. After a cut it is open.
  enum TypeEtat { Ouvert, SansReponses, Fige, Coupe };
  std::atomic<TypeEtat> Etat = Ouvert;

 private:
  void Tourner();
  void Accepter();
  void Passer(const Descripteur& de, const Descripteur& vers);
  void Fermer();

  const std::atomic<std::uint16_t>& FPortServeur;
  const Descripteur FEcoute = EcouterTcp(TIPAddress::Loopback(), 0, 5);
  Descripteur FClient, FServeur;
  std::jthread FFil{[this](std::stop_token fin) {
    while (!fin.stop_requested()) Tourner();
  }};
};
