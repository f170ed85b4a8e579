#pragma once

#include <map>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

class TPublisher;

// The words of an event, from the most general on: "XICS", the class of a table, "ApresModification", an article.
using TypeChemin = std::vector<std::string>;
// What a subscriber receives: the words that follow those it subscribed to.
using TypeEvenement = std::span<const std::string>;

// A method bound to its object; equal when both are the same.
struct TypeCallbackNotification {
  // `argument` is what the event brings along, or null.
  void (*Code)(void* objet, TPublisher& publisher, TypeEvenement evenement, const void* argument) = nullptr;
  void* Objet = nullptr;

  // TypeCallbackNotification::De<&TCache::SurCours>(*this)
  template <auto Methode, typename T>
  static TypeCallbackNotification De(T& objet) {
    return {[](void* cible, TPublisher& publisher, TypeEvenement evenement, const void* argument) {
              (static_cast<T*>(cible)->*Methode)(publisher, evenement, argument);
            },
            &objet};
  }
  bool operator==(const TypeCallbackNotification&) const = default;
};

// Tells those who subscribed to a path, or to the beginning of it, that something happened. All calls are made before
// `Notifier` returns, the most specific subscribers first. A callback may subscribe and unsubscribe anybody: who is
// new waits for the next event, who has left is not called any more.
class TPublisher {
 public:
  TPublisher() = default;
  virtual ~TPublisher() = default;
  TPublisher(const TPublisher&) = delete;
  TPublisher& operator=(const TPublisher&) = delete;

  // False when this callback already listens to this very path.
  bool Abonner(const TypeChemin& chemin, TypeCallbackNotification callback);
  bool AbonnerATout(TypeCallbackNotification callback) { return Abonner({}, callback); }
  // False when nothing was removed. Instead of a path that nobody knows, its longest known beginning is left.
  bool Desabonner(const TypeChemin& chemin, TypeCallbackNotification callback);
  bool AbonnerOuDesabonner(bool abonner, const TypeChemin& chemin, TypeCallbackNotification callback) {
    return abonner ? Abonner(chemin, callback) : Desabonner(chemin, callback);
  }
  void ViderAbonnes() { Vider(FRacine); }

  void Notifier(const TypeChemin& chemin, const void* argument = nullptr);

  // Each False silences the path and everything below it, for everybody, until a True undoes it.
  void ActivationEvenement(const TypeChemin& chemin, bool active);

 protected:
  // Whether an event that begins with these words could reach anybody: spares building its path.
  bool EstEcoute(std::initializer_list<std::string_view> debut) const;

 private:
  struct Abonne {
    TypeCallbackNotification callback;
    bool present = true;
  };
  struct Noeud {
    Noeud* parent = nullptr;
    std::map<std::string, std::unique_ptr<Noeud>, std::less<>> suffixes;
    std::vector<std::shared_ptr<Abonne>> abonnes;
    int desactivations = 0;
  };

  Noeud& Creer(const TypeChemin& chemin);
  static void Elaguer(Noeud* noeud);
  static void Vider(Noeud& noeud);

  Noeud FRacine;
};
