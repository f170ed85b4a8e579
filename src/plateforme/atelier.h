#pragma once

#include <condition_variable>
#include <deque>
#include <exception>
#include <mutex>
#include <thread>

#include "plateforme/boucle.h"

// A helper thread for work that would hold up the event loop. Works run one after the other. Its end waits for the one
// in progress and forgets the rest.
class Atelier {
 public:
  // Receives what the work threw, null when it ended well.
  using Suite = std::function<void(std::exception_ptr)>;

  explicit Atelier(Boucle& boucle) : FBoucle(boucle) {}

  // Runs `travail` on the helper thread, then `suite` on the loop. What they share is theirs alone, constant or atomic.
  void Confier(Tache travail, Suite suite);

 private:
  struct Commande {
    Tache travail;
    Suite suite;
  };
  void Travailler(std::stop_token fin);

  Boucle& FBoucle;
  std::mutex FVerrou;
  std::condition_variable_any FArrivee;
  std::deque<Commande> FCommandes;  // under FVerrou
  std::jthread FFil;                // started by the first work; ends before the other members go
};
