#include <fmt/format.h>
#include <sched.h>

#include <atomic>
#include <thread>

#include "mesures.h"

namespace {

constexpr int kTours = 5;  // ours and the yardstick take turns, so that a busy machine slows both
constexpr int kChangementsVus = 400, kOrdresDuFlot = 400, kParOrdre = 100, kReconnexions = 20;

struct Releve {
  std::vector<double> copies, delais, debits, attentes;
};

std::string NouvelleMarque() {
  static int derniere = 0;
  return fmt::format("M{}M", ++derniere);
}

void MesurerDelais(Replication& replication, Releve& releve) {
  const auto montre = replication.Visiteur();
  for (int i = 0; i < kChangementsVus; ++i) {
    const std::string marque = NouvelleMarque();
    releve.delais.push_back(Secondes([&] {
      replication.Changer(1, marque);
      while (!montre(marque)) continue;
    }));
    replication.AttendreReponse(1);
  }
}

// A visitor asks for a page every millisecond meanwhile.
void MesurerFlot(Replication& replication, Releve& releve) {
  double attente = 0;
  std::jthread visiteur([&, montre = replication.Visiteur()](std::stop_token fin) {
    for (; !fin.stop_requested(); std::this_thread::sleep_for(std::chrono::milliseconds(1))) {
      attente = std::max(attente, Secondes([&] { montre(""); }));
    }
  });
  const auto montre = replication.Visiteur();
  const double duree = Secondes([&] {
    std::string marque;
    for (int i = 0; i < kOrdresDuFlot; ++i) {
      replication.Changer(kParOrdre, marque = NouvelleMarque());
      replication.AttendreReponse(kParOrdre);
    }
    while (!montre(marque)) continue;
  });
  visiteur = {};
  releve.debits.push_back(kOrdresDuFlot * kParOrdre / duree);
  releve.attentes.push_back(attente);
}

enum class Borne { AuPlus, AuMoins };

// 1 when the target is missed; 0 is none.
int Afficher(std::string_view travail, double nous, std::string_view unite, std::string_view etalon, double autre,
             Borne borne, double cible) {
  const double rapport = nous / autre;
  const bool atteinte = cible == 0 || (borne == Borne::AuPlus ? rapport <= cible : rapport >= cible);
  fmt::print("{:<40}ours {:>7.4g} {:<4} {:<14} {:>7.4g}, times {:.2f}", travail, nous, unite, etalon, autre, rapport);
  if (cible != 0) fmt::print("   target: at {} {}", borne == Borne::AuPlus ? "most" : "least", cible);
  fmt::print("{}\n", atteinte ? "" : "   MISSED");
  std::fflush(stdout);
  return !atteinte;
}

int Mesurer(const std::filesystem::path& programme, const std::filesystem::path& base) {
  const auto notre = DemarrerLesNotres(programme, base);
  const std::filesystem::path dossier = base.parent_path();
  const auto redis = DemarrerRedis(dossier / "redis", notre->NombreArticles(), Disque::Ignore);
  const auto durable = DemarrerRedis(dossier / "durable", notre->NombreArticles(), Disque::Synchronise);
  Releve nous, eux, durables;
  for (int tour = 0; tour < kTours; ++tour) {
    for (const auto& [replication, releve] :
         {std::pair<Replication&, Releve&>{*notre, nous}, {*redis, eux}, {*durable, durables}}) {
      releve.copies.push_back(replication.Copier());
      MesurerDelais(replication, releve);
      MesurerFlot(replication, releve);
    }
  }
  using enum Borne;
  const auto comparer = [&](std::string_view travail, std::vector<double> Releve::*serie, double part, double echelle,
                            std::string_view unite, Borne borne, double cible) {
    return Afficher(travail, echelle * Centile(nous.*serie, part), unite, "Redis", echelle * Centile(eux.*serie, part),
                    borne, cible);
  };
  int manques = comparer("from connecting to published", &Releve::copies, 0.5, 1, "s", AuPlus, 1.5);
  manques += comparer("a change until a page shows it, median", &Releve::delais, 0.5, 1e3, "ms", AuPlus, 2);
  manques += comparer("the same, 99 %", &Releve::delais, 0.99, 1e3, "ms", AuPlus, 1.5);
  // Copies hear of a change before it is flushed, its author after that: only here the yardstick has to flush too.
  manques += Afficher("changes a second, pages being served", 1e-3 * Centile(nous.debits, 0.5), "k", "Redis, flushed",
                      1e-3 * Centile(durables.debits, 0.5), AuMoins, 1);
  comparer("the same", &Releve::debits, 0.5, 1e-3, "k", AuMoins, 0);
  manques +=
      Afficher("the longest wait of a page meanwhile", 1e3 * Centile(nous.attentes, 1), "ms", "limit", 10, AuPlus, 1);
  fmt::print("{:<40}Redis {:.3g} ms\n", "", 1e3 * Centile(eux.attentes, 1));

  const double appel = MesurerAppel(notre->PidServeur(), [&] { notre->AppelerSansEffet(); });
  manques += Afficher("a remote call that changes nothing", 1e6 * appel, "us", "Cap'n Proto",
                      1e6 * MesurerCapnProto(dossier), AuPlus, 1);

  notre->Copier();
  const double premiere = notre->Megaoctets();
  for (int i = 0; i < kReconnexions; ++i) notre->Reconnecter();
  return manques +
         Afficher("memory after 20 reconnections", notre->Megaoctets(), "MB", "first load", premiere, AuPlus, 1.1);
}

}  // namespace

double MesurerAppel(int pidServeur, const std::function<void()>& appel) {
  cpu_set_t tous, un;
  sched_getaffinity(0, sizeof(tous), &tous);
  CPU_ZERO(&un);
  CPU_SET(sched_getcpu(), &un);
  for (const int pid : {0, pidServeur}) sched_setaffinity(pid, sizeof(un), &un);
  std::vector<double> durees(20'000);
  for (double& duree : durees) duree = Secondes(appel);
  for (const int pid : {0, pidServeur}) sched_setaffinity(pid, sizeof(tous), &tous);
  return Centile(durees, 0.5);
}

int main(int nombre, char* parametres[]) try {
  if (nombre != 3) throw std::runtime_error("usage: banc_liaison PROGRAM BASE");
  const std::string_view premier = parametres[1];
  if (premier == "--servir")
    return parametres[2] == std::string_view("capnp") ? ServirCapnProto() : ServirLaBase(parametres[2]);
  return Mesurer(parametres[1], parametres[2]);
} catch (const std::exception& erreur) {
  fmt::print(stderr, "{}\n", erreur.what());
  return 100;
}
