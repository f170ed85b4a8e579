#pragma once

#include <atomic>
#include <chrono>
#include <cstdint>
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <vector>

using Tache = std::function<void()>;

// The event loop of the main thread: sockets, timers and tasks, one event at a time.
//
// A handler may wait (`AttendreQue`): the same loop then goes on inside it, and whatever was ready goes on being served
// in the same order. What is served there must not rely on the handler having ended.
class Boucle {
  struct Source;

 public:
  // Keeps a socket watched or a timer running; letting it go stops them, even when their event is already due.
  class Abonnement {
   public:
    Abonnement() = default;
    Abonnement(Abonnement&&) noexcept = default;
    Abonnement& operator=(Abonnement&& autre) noexcept;
    ~Abonnement() { Annuler(); }
    explicit operator bool() const { return FSource != nullptr; }

    void ChangerInterets(std::uint32_t interets);  // of a socket
    void Annuler();

   private:
    friend class Boucle;
    Abonnement(Boucle& boucle, std::shared_ptr<Source> source) : FBoucle(&boucle), FSource(std::move(source)) {}
    Boucle* FBoucle = nullptr;
    std::shared_ptr<Source> FSource;
  };

  Boucle();
  ~Boucle();
  Boucle(const Boucle&) = delete;
  Boucle& operator=(const Boucle&) = delete;

  // `interets` and what the handler receives are EPOLLIN, EPOLLOUT... Close the descriptor after the subscription only.
  [[nodiscard]] Abonnement Surveiller(int descripteur, std::uint32_t interets,
                                      std::function<void(std::uint32_t)> traiter);
  [[nodiscard]] Abonnement Minuterie(std::chrono::milliseconds delai, bool repete, Tache tache);

  // From any thread. A posted task may run inside a wait, a deferred one never does.
  void Poster(Tache tache);
  void Differer(Tache tache);

  // Called when nothing waits to be served, before the loop falls asleep; `Profondeur()` tells whether inside a wait.
  void AuRepos(Tache tache) { FAuRepos = std::move(tache); }
  // Receives what an event handler threw; the loop goes on. Without it the exception leaves `Executer`.
  void SurErreur(std::function<void(const std::exception&)> traiter) { FSurErreur = std::move(traiter); }

  void Executer();  // until `Terminer`
  // Goes on serving events until `fini`; false when the program is ending instead.
  bool AttendreQue(const std::function<bool()>& fini);
  // The same for a box or an entry, which may stay open for hours: the user's input is let through, and when begun in a
  // plain handler it adds no depth, so that deferred tasks and idle services go on.
  bool AttendreUtilisateur(const std::function<bool()>& fini);
  bool AccepteSaisie() const { return FAccepteSaisie; }  // false while the innermost wait is not the user's
  void Terminer();                                       // from any thread or signal handler
  bool EstTerminee() const { return FTerminee; }
  int Profondeur() const { return FProfondeur; }  // 1 in a plain handler, more inside waits

  // Shares the thread with the loop of a toolkit. `voisine` serves its own events, as a plain handler would, and sleeps
  // in our place: at most `delai` milliseconds (-1: no limit), and only until `Descripteur()` is readable. Under load
  // it is called with 0 every few milliseconds.
  void Partager(std::function<void(int delai)> voisine) { FVoisine = std::move(voisine); }
  int Descripteur() const { return FEpoll; }  // readable when a socket or a task is ready; timers do not show here
  int DelaiDAttente() const;                  // milliseconds until something is due; -1 when nothing is planned
  void Tourner(bool attendre);                // serves one event at the most

  using Horloge = std::chrono::steady_clock;
  // Time of the turn in progress: cheaper than the clock.
  Horloge::time_point Maintenant() const { return FMaintenant; }

 private:
  struct Evenement {
    std::shared_ptr<Source> source;
    std::uint32_t evenements;
  };
  using Minuteries = std::multimap<Horloge::time_point, std::shared_ptr<Source>>;

  bool Attendre(const std::function<bool()>& fini, bool accepteSaisie);
  void Avancer(const std::function<bool()>& fini);  // one turn; does not fall asleep once `fini`
  void Ceder(int delai);                            // to the neighbour
  void Relever(int delai);                          // asks the system what is ready
  bool ServirMinuterie();
  void ServirTache();
  void Proteger(const Tache& tache);
  void Retirer(Source& source);
  void Reveiller();

  int FEpoll;
  int FReveil;  // eventfd, readable while tasks wait
  Abonnement FSurveillanceReveil;
  std::vector<Evenement> FPrets;  // read from FProchain on; shared by all depths
  std::size_t FProchain = 0;
  Minuteries FMinuteries;
  Horloge::time_point FMaintenant = Horloge::now();

  std::mutex FVerrou;
  std::deque<Tache> FPostees;    // under FVerrou
  std::deque<Tache> FDifferees;  // under FVerrou
  bool FDiffereeACede = false;   // a posted task went first, which happens to each of them once only

  std::function<void(int)> FVoisine;
  Horloge::time_point FFinDuTourVoisin;
  bool FAccepteSaisie = true;

  Tache FAuRepos;
  std::function<void(const std::exception&)> FSurErreur;
  std::atomic<bool> FTerminee = false;
  int FProfondeur = 0;
};
