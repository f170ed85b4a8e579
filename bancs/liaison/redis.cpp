#include <fmt/format.h>

#include <cstring>

#include "mesures.h"
#include "tests/serveur/processus.h"

namespace fs = std::filesystem;

namespace {

// Begins a full copy at once.
class ServeurRedis {
 public:
  explicit ServeurRedis(const fs::path& dossier, Disque disque = Disque::Ignore)
      : Port(PortLocal(EcouterTcp(TIPAddress::Loopback(), 0, 1))),
        FProcessus({{"redis-server", "--bind", "127.0.0.1", "--port", std::to_string(Port), "--dir", dossier, "--save",
                     "", "--appendonly", disque == Disque::Synchronise ? "yes" : "no", "--appendfsync", "always",
                     "--enable-debug-command", "yes", "--repl-diskless-sync-delay", "0", "--repl-diskless-load",
                     "on-empty-db"},
                    dossier}) {
    FProcessus.PortApres("Ready to accept connections");
  }
  const std::uint16_t Port;

 private:
  Processus FProcessus;
};

std::string Commander(Dialogueur& redis, const std::string& commande) {
  redis.Dire(commande + "\r\n");
  const std::string ligne = redis.LireJusqua("\r\n");
  return ligne[0] == '$' && ligne[1] != '-' ? redis.Lire(std::stoul(ligne.substr(1)) + 2) : ligne;
}

class Redis : public Replication {
 public:
  Redis(const fs::path& dossier, std::size_t cles, Disque disque)
      : FDossier(dossier), FCles(cles), FMaitre(dossier / "maitre", disque) {
    Commander(FOrdres, fmt::format("DEBUG POPULATE {} key 48", cles));
  }

  double Copier() override {
    FReplique.reset();
    fs::remove_all(FDossier / "replique");
    const double duree = Secondes([&] {
      Dialogueur replique(FReplique.emplace(FDossier / "replique").Port);
      Commander(replique, fmt::format("REPLICAOF 127.0.0.1 {}", FMaitre.Port));
      while (Commander(replique, "INFO replication").find("master_link_status:up") == std::string::npos) {
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
      }
    });
    // Changes flow only from the replica's next acknowledgement on. That pause is counted nowhere.
    Commander(FOrdres, "SET marque neuve");
    Commander(FOrdres, "WAIT 1 0");
    return duree;
  }
  void Changer(int nombre, const std::string& marque) override {
    std::string commandes;
    for (int i = 1; i < nombre; ++i) commandes += fmt::format("SET key:{} {:_<48}\r\n", FProchaine++ % FCles, marque);
    FOrdres.Dire(commandes + fmt::format("SET marque {:_<48}\r\n", marque));
  }
  void AttendreReponse(int nombre) override { FOrdres.Lire(static_cast<std::size_t>(nombre) * std::strlen("+OK\r\n")); }
  std::function<bool(const std::string&)> Visiteur() override {
    return [replique = std::make_shared<Dialogueur>(FReplique->Port)](const std::string& marque) {
      return Commander(*replique, "GET marque").starts_with(marque);
    };
  }

 private:
  const fs::path FDossier;
  const std::size_t FCles;
  ServeurRedis FMaitre;
  Dialogueur FOrdres{FMaitre.Port};
  std::optional<ServeurRedis> FReplique;
  std::size_t FProchaine = 0;
};

}  // namespace

std::unique_ptr<Replication> DemarrerRedis(const fs::path& dossier, std::size_t cles, Disque disque) {
  return std::make_unique<Redis>(dossier, cles, disque);
}
