// What the window costs the site. The program runs here, with and without it in alternating rounds, while wrk asks for
// the home page. Requests are counted by second of our processor time, which holds on a busy machine.
#include <fmt/format.h>

#include <QMouseEvent>
#include <algorithm>
#include <ctime>
#include <future>

#include "controles/liste/saisie.h"
#include "controles/socle/bureau.h"
#include "fenetres/commun/liste_articles.h"
#include "fenetres/etage_fenetres.h"
#include "fenetres/habillage.h"
#include "mesures.h"
#include "services/resultats.h"

namespace {

using namespace std::chrono_literals;

constexpr int kTours = 5;
constexpr int kClics = 20;

// Counts all threads of this process, the server's among them, but not wrk, which is a process of
// its own.
double SecondesDeProcesseur() { return static_cast<double>(std::clock()) / CLOCKS_PER_SEC; }

// Takes a copy because it sorts. The list must not be empty; for an even number it gives the upper
// middle, the 11th of 20.
double Mediane(std::vector<double> valeurs) {
  std::ranges::sort(valeurs);
  return valeurs[valeurs.size() / 2];
}

// One life of the program.
class Seance {
 public:
  // Port 0 lets the system choose a free one, which Charge asks for later. Without a window
  // FFenetres is null, and only Debit and PourCentAuRepos may be used.
  Seance(const std::string& base, bool avecFenetre)
      : FApplication(TCmdLine({"CxServeurHttp", "--", "--port", "0", "--base", base}), FDialogue),
        FEtages(AjouterEtages(FApplication)),
        FFenetres(avecFenetre ? &FApplication.Ajouter<EtageFenetres>(FApplication, FEtages, FDialogue) : nullptr) {}

  void Jouer(const Tache& mesures) {
    Boucle& boucle = FApplication.GetBoucle();
    // Queued before Execute, which runs the loop and returns after Terminer. The measurements thus
    // run inside the loop, half a second after it starts.
    boucle.Differer([&] {
      Patienter(500ms);
      mesures();
      boucle.Terminer();
    });
    if (FApplication.Execute() != 0) throw std::runtime_error("the program did not start");
  }

  double Debit() {
    const double avant = SecondesDeProcesseur();
    // The program also works on this thread, so Executer has to keep the loop turning while wrk
    // asks.
    const std::string rapport = Executer({Charge(1)});
    const std::size_t fin = rapport.find(" requests in");
    if (fin == rapport.npos || rapport.find("Non-2xx") != rapport.npos) throw std::runtime_error("wrk: " + rapport);
    // Takes the number in front of " requests in": from "  81000 requests in 1.00s" it reads
    // 81000, and with 0.9 seconds of processor that is 90,000 a second.
    return std::stod(rapport.substr(rapport.rfind(' ', fin - 1))) / (SecondesDeProcesseur() - avant);
  }

  double PourCentAuRepos() {
    // Lets what came before die down, so that it is not counted as rest.
    Patienter(1s);
    const double avant = SecondesDeProcesseur();
    Patienter(5s);
    // 5 ms of processor in the 5 seconds are 0.1 %.
    return 100 * (SecondesDeProcesseur() - avant) / 5;
  }

  void SousUneBoite(const Tache& mesure) {
    Pendant(mesure, [this] { FFenetres->GetPoste().Confirmer("?"); });
  }

  void PendantUneSaisie(const Tache& mesure) {
    FFenetres->Fiche().Ecran->Travail->PermuterSurAffichage("PRM_PUB", "PUB_HTTP_ENT");
    Patienter(100ms);
    Pendant(mesure, [this] { Visible<ListeArticles>().EditerCreation(); });
  }

  // From the X server's time stamp of the release, which is this machine's steady clock, to the check box.
  std::vector<double> DelaisDesClics() {
    struct Guetteur : QObject {
      // Returns false in every case, so the check box still gets its clicks.
      bool eventFilter(QObject*, QEvent* evenement) override {
        if (evenement->type() != QEvent::MouseButtonRelease) return false;
        const auto maintenant = static_cast<std::uint32_t>(Boucle::Horloge::now().time_since_epoch() / 1ms);
        // Both times are cut to 32 bits before the subtraction, which stays right when the count
        // wraps: 5 minus 4294967290 gives 11 ms.
        delais.push_back(maintenant - static_cast<std::uint32_t>(static_cast<QMouseEvent*>(evenement)->timestamp()));
        return false;
      }
      std::vector<double> delais;
    } guetteur;
    auto& coche = Visible<TQoSkinCheckBox>();
    coche.installEventFilter(&guetteur);
    // In coordinates of the screen, since xdotool moves the real pointer.
    const QPoint cible = coche.mapToGlobal(QPoint(8, coche.height() / 2));
    // The load lasts 6 seconds and so covers the clicks, which take about 0.5 + 20 x 0.2 = 4.5
    // seconds.
    Executer({Charge(6),
              {"xdotool", "sleep", "0.5", "mousemove", std::to_string(cible.x()), std::to_string(cible.y()), "click",
               "--repeat", std::to_string(kClics), "--delay", "200", "1"}});
    // With a click missing, the worst delay might be the one not seen.
    if (guetteur.delais.size() != kClics) throw std::runtime_error("clicks were lost");
    return guetteur.delais;
  }

 private:
  std::vector<std::string> Charge(int secondes) const {
    return {"wrk",
            "-t2",
            "-c64",
            fmt::format("-d{}s", secondes),
            "-H",
            "User-Agent: Mozilla/5.0 Gecko/20100101 Firefox/120.0",
            fmt::format("http://127.0.0.1:{}/", FEtages.ServeurHttp.Site().Serveur.Port())};
  }

  // Side by side, while the loop turns; what the first one wrote.
  std::string Executer(const std::vector<std::vector<std::string>>& commandes) {
    // Each command waits in a thread of its own, because this one has to go on serving the
    // requests. `finies` is changed only by tasks posted to the loop, so it needs no lock.
    Boucle& boucle = FApplication.GetBoucle();
    std::size_t finies = 0;
    std::vector<std::future<std::string>> sorties;
    for (const auto& commande : commandes) {
      sorties.push_back(std::async(std::launch::async, [&] {
        std::string sortie = ExecuterCommande(commande).sortie;
        boucle.Poster([&] { ++finies; });
        return sortie;
      }));
    }
    boucle.AttendreUtilisateur([&] { return finies == commandes.size(); });
    // The other futures come from std::async and wait for their threads when destroyed, so none
    // outlives `commandes`.
    return sorties.front().get();
  }

  void Patienter(std::chrono::milliseconds duree) {
    bool passee = false;
    const auto fin = FApplication.GetBoucle().Minuterie(duree, false, [&] { passee = true; });
    // Turns the loop instead of sleeping, so the site and the window go on working meanwhile.
    FApplication.GetBoucle().AttendreUtilisateur([&] { return passee; });
  }

  void Pendant(const Tache& mesure, const Tache& ouvrir) {
    // Set before `ouvrir`, which has to last until the box or the entry is closed: the
    // subscription lives just as long. The measurement runs from the timer, in between.
    const auto ouverte = FApplication.GetBoucle().Minuterie(300ms, false, [&] {
      mesure();
      // Checked after the measurement: had the box or the entry closed by itself, the figures
      // would belong to another case.
      if (!EstSaisieEnCours() && !QApplication::activeModalWidget()) throw std::runtime_error("nothing was open");
      // Closes what was opened, so that `ouvrir` can return.
      FFenetres->Fiche().Ecran->SortirDesFichesEtDesSaisies();
    });
    ouvrir();
  }

  template <typename Controle>
  Controle& Visible() const {
    // Gives the first control of that type that shows; hidden pages may hold others.
    for (QWidget* controle : FFenetres->Fiche().findChildren<QWidget*>()) {
      if (auto* trouve = dynamic_cast<Controle*>(controle); trouve && controle->isVisible()) return *trouve;
    }
    throw std::runtime_error("no such control shows");
  }

  // Declared before the application, the stages and the window, as all of them are constructed
  // with it.
  struct : TDialogueAvecFenetres {
    void Informer(std::string_view, std::string_view) override {}
    // Where a box would wait for nobody.
    void Afficher(std::string_view titre, std::string_view message) override {
      TDialogueSansFenetre::Afficher(titre, message);
      std::exit(2);
    }
  } FDialogue;
  TApplicationServeurHttp FApplication;
  const Etages FEtages;
  EtageFenetres* const FFenetres;
};

bool Annoncer(std::string_view quoi, const std::string& valeur, std::string_view cible, bool atteinte) {
  fmt::print("{:<44} {:<28} target {}{}\n", quoi, valeur, cible, atteinte ? "" : "  MISSED");
  return atteinte;
}

bool MesurerDebits(const std::string& base) {
  std::vector<double> sansFenetre;
  std::map<std::string, std::vector<double>> rapports;
  for (int tour = 0; tour < kTours; ++tour) {
    {
      // In a block of its own, so that this program has ended before the one with a window starts.
      Seance seule(base, false);
      seule.Jouer([&] { sansFenetre.push_back(seule.Debit()); });
    }
    Seance seance(base, true);
    // Divided by the rate without a window from the same round, so a change of the machine between
    // rounds hardly counts.
    const auto noter = [&](const char* cas) { rapports[cas].push_back(seance.Debit() / sansFenetre.back()); };
    seance.Jouer([&] {
      noter("requests, window shown");
      seance.SousUneBoite([&] { noter("requests, box open"); });
      seance.PendantUneSaisie([&] { noter("requests, entry open"); });
    });
  }
  bool atteint = true;
  // The map is sorted by name, so the box comes first, then the entry, then the window.
  for (const auto& [cas, valeurs] : rapports) {
    const double rapport = Mediane(valeurs);
    atteint &= Annoncer(cas, fmt::format("{:.2f} of {:.0f} a second", rapport, Mediane(sansFenetre)), "0.9 or more",
                        rapport >= 0.9);
  }
  return atteint;
}

}  // namespace

bool MesurerSite(const std::string& base) {
  DeclarerClassesServices();
  const Habillage habillage;
  // Finished before the next Seance is made, so again only one program lives at a time.
  bool atteint = MesurerDebits(base);
  Seance seance(base, true);
  const auto auRepos = [&](std::string_view cas) {
    const double part = seance.PourCentAuRepos();
    atteint &= Annoncer(cas, fmt::format("{:.3f} % of a core", part), "under 0.1 %", part < 0.1);
  };
  seance.Jouer([&] {
    auRepos("idle");
    seance.SousUneBoite([&] { auRepos("idle, box open"); });
    const std::vector<double> delais = seance.DelaisDesClics();
    const double pire = std::ranges::max(delais);
    // The median is shown, but the worst of the 20 clicks decides.
    atteint &= Annoncer("click to handler, full load", fmt::format("median {} ms, worst {} ms", Mediane(delais), pire),
                        "under 50 ms", pire < 50);
  });
  return atteint;
}
