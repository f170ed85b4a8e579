// banc_affluence PROGRAM BASE
#include <sys/epoll.h>

#include <list>
#include <random>
#include <thread>

#include "bancs/affluence/documents.h"
#include "bancs/liaison/mesures.h"
#include "bancs/publication/mesures.h"
#include "bancs/publication/programme_mesure.h"
#include "bancs/publication/visiteur.h"
#include "plateforme/boucle.h"

using namespace std::chrono_literals;

namespace {

constexpr auto kDuree = 6s;
// The isolated pages are spread over 100 addresses, so each asks once a second. The 300 pages of
// the school are spread over 1000 students, so each asks about every 3.3 seconds.
constexpr std::size_t kAdresses = 100, kEleves = 1000;
constexpr double kPagesIsolees = 100, kPagesDeLEcole = 300;  // a second
constexpr double kSurcharge = 1.3;                           // of what the program can write
constexpr double kCalendriersDuVoisin = 100;                 // of somebody behind the school's address
// Sets how many addresses the crowd needs: 5400 requests a second take 5400 / 45 = 120 of them.
constexpr double kRequetesPermises = 45;                     // of an address: a proxy on the Internet lets 50 through
constexpr std::size_t kPetitesPages = 5;                     // beside each calendar of who hides it among them
constexpr double kSurchargeCachee = 0.9;                     // as kSurcharge: with those pages it is as much
// Requests without an answer. Each takes a descriptor here and one there, and a system may allow no more than 20,000.
constexpr std::size_t kEnAttenteMax = 12'000;

// Requests at a steady rate, however long the answers take, each over a connection of its own: so does a proxy ask.
class Demandeurs {
 public:
  Demandeurs(Boucle& boucle, const ProgrammeMesure& programme, double parSeconde,
             std::function<std::string(std::size_t rang)> requete)
      : FBoucle(boucle), FProgramme(programme), FParSeconde(parSeconde), FRequete(std::move(requete)) {}

  // Milliseconds; those who have no answer yet have waited, too.
  std::vector<double> Attentes() const {
    // A copy, so that the waits still running can be added without entering them as finished.
    // Without them a program that stops answering would look fast.
    std::vector<double> attentes = FAttentes;
    for (const Demande& demande : FDemandes) attentes.push_back(Depuis(demande.debut));
    return attentes;
  }

 private:
  // The subscription is the last member and is destroyed first, before its socket.
  struct Demande {
    Horloge::time_point debut;
    Descripteur prise;
    std::string reponse;
    Boucle::Abonnement abonnement;
  };

  static double Depuis(Horloge::time_point debut) {
    return std::chrono::duration<double, std::milli>(Horloge::now() - debut).count();
  }

  void Demander() {
    // Sends what is due by now, not one request for each tick: at 300 a second, three have gone
    // out after 10 ms, and a late tick catches up. At the limit FNombre falls behind, so requests
    // are postponed until places are free, not dropped. A rate of 0 never sends any.
    while (FDemandes.size() < kEnAttenteMax && static_cast<double>(FNombre) < FParSeconde * Depuis(FDebut) / 1000) {
      const std::string requete = FRequete(FNombre++);
      // The braces are evaluated from left to right: the clock starts before the connection is
      // made, so waiting for it counts. Building the request text does not.
      const auto demande = FDemandes.insert(FDemandes.end(), {Horloge::now(), FProgramme.Connecter(), {}, {}});
      Envoyer(demande->prise, requete);
      demande->abonnement =
          FBoucle.Surveiller(demande->prise.Numero(), EPOLLIN, [this, demande](std::uint32_t) { Lire(demande); });
    }
  }
  void Lire(std::list<Demande>::iterator demande) {
    char tampon[1 << 16];
    const std::ptrdiff_t lus = Recevoir(demande->prise, tampon, sizeof(tampon));
    // Everything is kept until the connection closes, as only then is the answer complete and can
    // be judged.
    if (lus != kPriseFermee) return void(demande->reponse.append(tampon, static_cast<std::size_t>(lus)));
    FAttentes.push_back(Depuis(demande->debut));
    // Status 200 is not enough: an answer whose body begins with 0## counts as refused, too. One
    // refusal ends the whole run through the exception.
    if (!demande->reponse.starts_with("HTTP/1.1 200") || demande->reponse.find("\r\n\r\n0##") != std::string::npos) {
      throw std::runtime_error("refused: " + demande->reponse.substr(0, 300));
    }
    FDemandes.erase(demande);
  }

  Boucle& FBoucle;
  const ProgrammeMesure& FProgramme;
  const double FParSeconde;
  const std::function<std::string(std::size_t)> FRequete;
  const Horloge::time_point FDebut = Horloge::now();
  std::size_t FNombre = 0;
  std::list<Demande> FDemandes;
  std::vector<double> FAttentes;
  // Must stay the last member. The timer starts when all that Demander uses is initialised, and it
  // is destroyed before any of it.
  const Boucle::Abonnement FMinuterie = FBoucle.Minuterie(1ms, true, [this] { Demander(); });
};

// Holds the visitors and plays the crowds of each scene against the same running program. The
// visitors are made in the constructor, so what that costs is in no measured wait.
class Matinee {
 public:
  explicit Matinee(const ProgrammeMesure& programme) : FProgramme(programme) {
    for (std::size_t i = 0; i < kAdresses; ++i) FIsoles.emplace_back(programme.Connecter(), Entetes(1, i));
    // A thousand visitors who all share the address 10.0.2.0.
    for (std::size_t i = 0; i < kEleves; ++i) FEcole.emplace_back(programme.Connecter(), Entetes(2, 0));
  }

  // The rate is taken from the program's own counter and not from the clock on the wall: if 300
  // calendars add 1,500,000 microseconds, it is 200 a second. The headers stay empty, without
  // "Connection: close", because one connection serves all 300.
  double CalendriersParSeconde() {
    constexpr int kFois = 300;
    Visiteur visiteur(FProgramme.Connecter());
    const double debut = FProgramme.Microsecondes();
    for (int i = 0; i < kFois; ++i) {
      visiteur.Envoyer(Calendrier(""));
      visiteur.Recevoir();
    }
    return 1e6 * kFois / (FProgramme.Microsecondes() - debut);
  }

  // Each address asks for `petitesPages` between two calendars. False when a target is missed.
  bool Vivre(std::string_view titre, double calendriers, std::size_t petitesPages, double calendriersDuVoisin) {
    // Each calendar brings its small pages along: 180 calendars with 5 pages each are 1080
    // requests a second.
    const double requetes = calendriers * static_cast<double>(petitesPages + 1);
    // Never fewer than 100 addresses; more only when these would each have to ask more than 45
    // times a second.
    const std::size_t adresses = std::max(kAdresses, static_cast<std::size_t>(requetes / kRequetesPermises));
    AttendreLeCalme();
    // Declared before the crowds, since their timers and sockets are subscribed to it and must go
    // first.
    Boucle boucle;
    // On the heap, so that each crowd keeps its place in memory: its callbacks hold `this`.
    const auto demander = [&](double parSeconde, std::function<std::string(std::size_t)> requete) {
      return std::make_unique<Demandeurs>(boucle, FProgramme, parSeconde, std::move(requete));
    };
    const auto isoles = demander(kPagesIsolees, [&](std::size_t rang) { return Semaine(FIsoles[rang % kAdresses]); });
    const auto ecole = demander(kPagesDeLEcole, [&](std::size_t rang) { return Semaine(FEcole[rang % kEleves]); });
    const auto agendas = demander(requetes, [&](std::size_t rang) {
      // The addresses ask one after the other, and `tour` counts how often all of them have had
      // their turn.
      const std::size_t adresse = rang % adresses, tour = rang / adresses;
      // Addresses 0 to 249 become 10.0.3.x and the next 250 become 10.0.4.x, so the last number
      // stays in range and networks 1 and 2 remain with the visitors.
      const std::string entetes = Entetes(3 + adresse / 250, adresse % 250);
      // With 5 small pages, address 0 takes a calendar in rounds 0, 6 and 12, address 1 in rounds
      // 5 and 11. Every sixth request is thus a calendar, instead of a whole round of them at
      // once. Without small pages the remainder is always 0 and all are calendars.
      return (adresse + tour) % (petitesPages + 1) == 0 ? Calendrier(entetes) : PetitePage(entetes);
    });
    // The same address as the students, so whatever is counted by address falls on them as well.
    const auto voisin = demander(calendriersDuVoisin, [&](std::size_t) { return Calendrier(Entetes(2, 0)); });
    const auto fin = Horloge::now() + kDuree;
    boucle.AttendreQue([&] { return Horloge::now() >= fin; });
    fmt::print("Milliseconds until a page comes, {}\n", titre);
    // Only the pages are judged, not the calendars. The single & makes all four comparisons run.
    return Comparer("half of the pages, an address each", Centile(isoles->Attentes(), 0.5), Cible::AuPlus, 30) &
           Comparer("the last one", Centile(isoles->Attentes(), 1), Cible::AuPlus, 100) &
           Comparer("half of them, a school behind one address", Centile(ecole->Attentes(), 0.5), Cible::AuPlus, 30) &
           Comparer("the last one", Centile(ecole->Attentes(), 1), Cible::AuPlus, 100);
  }

 private:
  // What was asked for before is still written, though nobody waits for it any more.
  void AttendreLeCalme() const {
    // Calm means that the counter grew by no more than 10,000 microseconds during the 100 ms of
    // sleep, a tenth of a core. As `avant` starts at 0, a program that has worked before gets at
    // least one such sleep.
    for (double avant = 0; FProgramme.Microsecondes() - avant > 10'000; std::this_thread::sleep_for(100ms))
      avant = FProgramme.Microsecondes();
  }
  static std::string Entetes(std::size_t reseau, std::size_t rang) {
    return fmt::format("X-Forwarded-For: 10.0.{}.{}\r\nConnection: close\r\n", reseau, rang);
  }
  // FClasses must not be empty, for the remainder divides by its size.
  const std::string& Classe() { return FClasses[FHasard() % FClasses.size()]; }
  std::string Semaine(Visiteur& visiteur) {
    // The week lies between 2 and 31.
    return visiteur.Appel("FonctionEmploiDuTemps",
                          ParametresSemaine(Classe(), 2 + static_cast<Cardinal>(FHasard() % 30)));
  }
  std::string Calendrier(std::string_view entetes) {
    return fmt::format("GET /Telechargements/ical/x.ics?g=1&f=111&id={} HTTP/1.1\r\n{}{}\r\n", Classe(), kDeflate,
                       entetes);
  }
  static std::string PetitePage(std::string_view entetes) { return fmt::format("GET / HTTP/1.1\r\n{}\r\n", entetes); }

  const ProgrammeMesure& FProgramme;
  // Initialised through FProgramme, which therefore has to be declared before it.
  const std::vector<std::string> FClasses = Visiteur(FProgramme.Connecter()).Idents(RessourceInternetDiplomes);
  std::vector<Visiteur> FIsoles, FEcole;
  // A fixed seed, so the numbers drawn are the same sequence in each run.
  std::mt19937 FHasard{1};
};

}  // namespace

// The exit code is 0 when all targets are met, 1 when one is missed and 2 when nothing could be
// concluded: wrong arguments or an exception.
int main(int nombre, char** arguments) try {
  if (nombre != 3) return 2;
  AutoriserDescripteurs();
  const ProgrammeMesure programme(arguments[1], arguments[2]);
  Matinee matinee(programme);
  // What the program can write is measured first, since the scenes are scaled by it: for 200
  // calendars a second, the overload is 260 and the hidden one 180.
  const double ecrits = matinee.CalendriersParSeconde(), calendriers = kSurcharge * ecrits;
  bool atteintes = matinee.Vivre("on a quiet morning", 0, 0, 0);
  // With &= the scene is played whatever the earlier ones gave.
  atteintes &= matinee.Vivre(
      fmt::format("while {} addresses ask for {:.0f} calendars a second", kAdresses, calendriers), calendriers, 0, 0);
  atteintes &= matinee.Vivre("while somebody at the school does the same", calendriers, 0, kCalendriersDuVoisin);
  atteintes &= matinee.Vivre(fmt::format("while many ask for {} tiny pages beside each calendar", kPetitesPages),
                             kSurchargeCachee * ecrits, kPetitesPages, 0);
  atteintes &= MesurerDocuments(arguments[1], std::filesystem::path(arguments[2]).parent_path() / "documents");
  return atteintes ? 0 : 1;
} catch (const std::exception& erreur) {
  fmt::print(stderr, "{}\n", erreur.what());
  return 2;
}
