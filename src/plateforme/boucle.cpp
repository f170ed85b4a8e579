#include "plateforme/boucle.h"

#include <sys/epoll.h>
#include <sys/eventfd.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <cerrno>
#include <system_error>

#include "plateforme/valeur_provisoire.h"

namespace {

constexpr std::chrono::milliseconds kPatienceDeLaVoisine{4};

}  // namespace

struct Boucle::Source : std::enable_shared_from_this<Source> {
  int descripteur = -1;
  std::function<void(std::uint32_t)> traiter;
  std::chrono::milliseconds periode{0};  // of a repeated timer
  Minuteries::iterator echeance;
  bool enAttente = false;  // a timer that stands in FMinuteries
  bool active = true;
};

Boucle::Abonnement& Boucle::Abonnement::operator=(Abonnement&& autre) noexcept {
  if (this != &autre) {
    Annuler();
    FBoucle = autre.FBoucle;
    FSource = std::move(autre.FSource);
  }
  return *this;
}

void Boucle::Abonnement::ChangerInterets(std::uint32_t interets) {
  epoll_event evenement{.events = interets, .data = {.ptr = FSource.get()}};
  epoll_ctl(FBoucle->FEpoll, EPOLL_CTL_MOD, FSource->descripteur, &evenement);
}

void Boucle::Abonnement::Annuler() {
  if (const auto source = std::move(FSource)) FBoucle->Retirer(*source);
}

Boucle::Boucle() : FEpoll(epoll_create1(EPOLL_CLOEXEC)), FReveil(eventfd(0, EFD_CLOEXEC | EFD_NONBLOCK)) {
  if (FEpoll < 0 || FReveil < 0) throw std::system_error(errno, std::generic_category(), "event loop");
  FSurveillanceReveil = Surveiller(FReveil, EPOLLIN, [this](std::uint32_t) { ServirTache(); });
}

Boucle::~Boucle() {
  FSurveillanceReveil.Annuler();
  close(FReveil);
  close(FEpoll);
}

Boucle::Abonnement Boucle::Surveiller(int descripteur, std::uint32_t interets,
                                      std::function<void(std::uint32_t)> traiter) {
  auto source = std::make_shared<Source>();
  source->descripteur = descripteur;
  source->traiter = std::move(traiter);
  epoll_event evenement{.events = interets, .data = {.ptr = source.get()}};
  if (epoll_ctl(FEpoll, EPOLL_CTL_ADD, descripteur, &evenement) < 0) {
    throw std::system_error(errno, std::generic_category(), "watching a descriptor");
  }
  return Abonnement(*this, std::move(source));
}

Boucle::Abonnement Boucle::Minuterie(std::chrono::milliseconds delai, bool repete, Tache tache) {
  auto source = std::make_shared<Source>();
  source->traiter = [tache = std::move(tache)](std::uint32_t) { tache(); };
  if (repete) source->periode = std::max(delai, std::chrono::milliseconds(1));
  source->echeance = FMinuteries.emplace(Horloge::now() + delai, source);
  source->enAttente = true;
  return Abonnement(*this, std::move(source));
}

// A source that is on the stack or in FPrets lives on there; it is only never called again.
void Boucle::Retirer(Source& source) {
  source.active = false;
  if (source.enAttente) {
    source.enAttente = false;
    FMinuteries.erase(source.echeance);
  }
  if (source.descripteur >= 0) epoll_ctl(FEpoll, EPOLL_CTL_DEL, source.descripteur, nullptr);
}

void Boucle::Poster(Tache tache) {
  const std::lock_guard verrou(FVerrou);
  FPostees.push_back(std::move(tache));
  Reveiller();
}

void Boucle::Differer(Tache tache) {
  const std::lock_guard verrou(FVerrou);
  FDifferees.push_back(std::move(tache));
  Reveiller();
}

void Boucle::Terminer() {
  FTerminee = true;
  Reveiller();
}

void Boucle::Reveiller() {
  const std::uint64_t un = 1;
  [[maybe_unused]] const auto ecrits = write(FReveil, &un, sizeof(un));  // full means already awake
}

void Boucle::Executer() {
  while (!FTerminee) Tourner(true);
}

bool Boucle::AttendreQue(const std::function<bool()>& fini) { return Attendre(fini, false); }

bool Boucle::AttendreUtilisateur(const std::function<bool()>& fini) {
  const ValeurProvisoire profondeur(FProfondeur, FProfondeur == 1 ? 0 : FProfondeur);
  return Attendre(fini, true);
}

bool Boucle::Attendre(const std::function<bool()>& fini, bool accepteSaisie) {
  const ValeurProvisoire saisie(FAccepteSaisie, accepteSaisie);
  bool atteint = fini();
  const std::function<bool()> constater = [&] { return atteint || (atteint = fini()); };
  while (!atteint && !FTerminee) {
    Avancer(constater);
    constater();
  }
  // Deferred tasks met during the wait have lost their wake-up.
  Reveiller();
  return atteint;
}

void Boucle::Tourner(bool attendre) {
  Avancer([attendre] { return !attendre; });
}

void Boucle::Avancer(const std::function<bool()>& fini) {
  const ValeurProvisoire profondeur(FProfondeur, FProfondeur + 1);
  if (FProchain == FPrets.size()) {
    // Before the next look at the sockets: under a steady load they are always ready.
    if (FVoisine && FMaintenant - FFinDuTourVoisin >= kPatienceDeLaVoisine) return Ceder(0);
    if (ServirMinuterie()) return;
    Relever(0);
  }
  if (FProchain == FPrets.size()) {
    if (ServirMinuterie()) return;
    if (FAuRepos) Proteger(FAuRepos);
    const int delai = FTerminee || fini() ? 0 : DelaiDAttente();
    if (FVoisine) return Ceder(delai);
    if (delai != 0) Relever(delai);
    return;  // the caller decides whether it still wants to go on
  }
  const Evenement evenement = std::move(FPrets[FProchain++]);
  if (evenement.source->active) Proteger([&] { evenement.source->traiter(evenement.evenements); });
}

void Boucle::Ceder(int delai) {
  FFinDuTourVoisin = FMaintenant;  // for the waits that begin there
  Proteger([&] { FVoisine(delai); });
  FFinDuTourVoisin = FMaintenant = Horloge::now();
}

void Boucle::Relever(int delai) {
  std::array<epoll_event, 256> evenements;
  const int nombre = epoll_wait(FEpoll, evenements.data(), evenements.size(), delai);
  FMaintenant = Horloge::now();
  FPrets.clear();
  FProchain = 0;
  for (int i = 0; i < nombre; ++i) {
    FPrets.push_back({static_cast<Source*>(evenements[i].data.ptr)->shared_from_this(), evenements[i].events});
  }
}

int Boucle::DelaiDAttente() const {
  if (FProchain < FPrets.size()) return 0;  // left over from a wait of the idle task
  if (FMinuteries.empty()) return -1;
  const auto reste = std::chrono::ceil<std::chrono::milliseconds>(FMinuteries.begin()->first - Horloge::now());
  return static_cast<int>(std::clamp<std::int64_t>(reste.count(), 0, 1 << 30));
}

bool Boucle::ServirMinuterie() {
  if (FMinuteries.empty() || FMinuteries.begin()->first > FMaintenant) return false;
  const std::shared_ptr<Source> source = FMinuteries.begin()->second;
  FMinuteries.erase(FMinuteries.begin());
  source->enAttente = source->periode.count() > 0;
  // From now on, not from the missed date: a late timer does not run twice in a row.
  if (source->enAttente) source->echeance = FMinuteries.emplace(FMaintenant + source->periode, source);
  Proteger([&] { source->traiter(0); });
  return true;
}

// One task an event: sockets and tasks take turns however many tasks there are.
void Boucle::ServirTache() {
  Tache tache;
  {
    const std::lock_guard verrou(FVerrou);
    // By turns: under load the helper threads have always posted something.
    const bool differee = !FDifferees.empty() && FProfondeur == 1 && (FPostees.empty() || FDiffereeACede);
    FDiffereeACede = !FDifferees.empty() && !differee;
    std::deque<Tache>& file = differee ? FDifferees : FPostees;
    if (!file.empty()) {
      tache = std::move(file.front());
      file.pop_front();
    }
    if (FPostees.empty() && (FProfondeur > 1 || FDifferees.empty())) {
      std::uint64_t nombre;
      [[maybe_unused]] const auto lus = read(FReveil, &nombre, sizeof(nombre));
    }
  }
  if (tache) tache();
}

void Boucle::Proteger(const Tache& tache) {
  if (!FSurErreur) return tache();
  try {
    tache();
  } catch (const std::exception& erreur) {
    FSurErreur(erreur);
  }
}
