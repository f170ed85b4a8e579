#pragma once

#include <condition_variable>
#include <deque>
#include <exception>
#include <list>
#include <memory>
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

  // Works that visitors ask for go through `Demander`: many may want the same thing, one may want everything, and each
  // may leave before he has it.
  struct Travail {
    Tache Calculer;  // on the helper thread
    Tache Retenir;   // then on the loop, unless it threw
    // What it makes: it runs once for all who wait for the same thing.
    std::shared_ptr<const void> Objet = std::make_shared<char>();
  };
  // Runs `travail`, then `suite`. Whoever lets go of the answer waits no longer, and what nobody waits for is not
  // begun. Those who ask take turns, however many works each of them wants. Of his works the most wanted one comes
  // first: a whole class may share an address with somebody who asks for everything.
  using Attente = std::shared_ptr<const void>;
  [[nodiscard]] Attente Demander(const std::shared_ptr<const void>& demandeur, Travail travail, Suite suite);

 private:
  struct Commande {
    Tache travail;
    Suite suite;
  };
  struct Demande {
    Travail travail;
    Suite suite;
  };
  struct File {
    std::shared_ptr<const Demande> Premiere() const;  // null when all have gone

    std::shared_ptr<const void> demandeur;
    std::deque<std::weak_ptr<const Demande>> demandes;  // the oldest first; who has gone leaves his place behind
  };

  void Travailler(std::stop_token fin);
  void Continuer();
  void Conclure(const Tache& retenir, const std::shared_ptr<const void>& objet, std::exception_ptr erreur);

  Boucle& FBoucle;
  std::shared_ptr<std::list<File>> FFiles = std::make_shared<std::list<File>>();  // the first one has the turn
  bool FOccupe = false;                                                           // by a work of theirs

  std::mutex FVerrou;
  std::condition_variable_any FArrivee;
  std::deque<Commande> FCommandes;  // under FVerrou
  std::jthread FFil;                // started by the first work; ends before the other members go
};
