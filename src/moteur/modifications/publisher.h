#pragma once

#include <map>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "fondation/objets/multicast_event.h"

// The words of an event, from the most general on: "XICS", the class of a table, "ApresModification", an article.
using TypeChemin = std::vector<std::string>;
// What a subscriber receives: the words that follow those it subscribed to.
using TypeEvenement = std::span<const std::string>;

// `argument` is what the event brings along, or null.
using TypeCallbackNotification = std::function<void(TypeEvenement evenement, const void* argument)>;

// Tells those who subscribed to a path, or to the beginning of it, that something happened. All calls are made before
// `Notifier` returns, the most specific subscribers first. A callback may subscribe and unsubscribe anybody: who is
// new waits for the next event, who has left is not called any more.
class TPublisher {
 public:
  TPublisher() = default;
  virtual ~TPublisher() = default;
  TPublisher(const TPublisher&) = delete;
  TPublisher& operator=(const TPublisher&) = delete;

  // Until the answer is let go, before or after the publisher's end.
  [[nodiscard]] AbonnementEvenement Abonner(const TypeChemin& chemin, TypeCallbackNotification callback);
  [[nodiscard]] AbonnementEvenement AbonnerATout(TypeCallbackNotification callback) {
    return Abonner({}, std::move(callback));
  }

  void Notifier(const TypeChemin& chemin, const void* argument = nullptr);

  // Each False silences the path and everything below it, for everybody, until a True undoes it.
  void ActivationEvenement(const TypeChemin& chemin, bool active);

 protected:
  // Whether an event that begins with these words could reach anybody: spares building its path.
  bool EstEcoute(std::initializer_list<std::string_view> debut) const;

 private:
  struct Abonne;
  struct Noeud {
    Noeud* parent = nullptr;
    std::map<std::string, std::unique_ptr<Noeud>, std::less<>> suffixes;
    std::vector<std::weak_ptr<Abonne>> abonnes;
    int desactivations = 0;
  };

  Noeud& Creer(const TypeChemin& chemin);
  static void Elaguer(Noeud* noeud);

  const std::shared_ptr<Noeud> FRacine = std::make_shared<Noeud>();
};
