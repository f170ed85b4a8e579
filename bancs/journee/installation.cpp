#include "bancs/journee/installation.h"

#include <fmt/format.h>
#include <sys/resource.h>

#include <fstream>

namespace {

constexpr std::string_view kPubliee = "est publié";

}  // namespace

void Patienter(std::string_view quoi, const std::function<bool()>& vrai) {
  const auto limite = std::chrono::steady_clock::now() + kPatience;
  for (; !vrai(); std::this_thread::sleep_for(std::chrono::milliseconds(5))) {
    if (std::chrono::steady_clock::now() > limite) throw std::runtime_error(fmt::format("waited in vain for {}", quoi));
  }
}

void Programme::Demarrer() {
  FProcessus.emplace(FDepart);
  Patienter("the port of " + Nom, [this] { return ExigerEnVie(), Compter(FAnnonce) > 0; });
  Port = FProcessus->PortApres(FAnnonce);
  Pid = FProcessus->Pid();
}

void Programme::Tuer() {
  ExigerEnVie();
  Finir(SIGKILL, -1);
}

void Programme::Arreter() {
  ExigerEnVie();
  Finir(SIGTERM, 0);
}

void Programme::AttendreFin(int code) {
  Patienter("the end of " + Nom, [this] { return !FProcessus->EstEnVie(); });
  Finir(0, code);
}

void Programme::Finir(int signal, int code) {
  Port = 0;
  const int rendu = FProcessus->Arreter(signal);
  std::ofstream(FDepart.Dossier / "sorties", std::ios::app) << FProcessus->Sortie() << '\n';
  if (rendu != code) Accuser(fmt::format("ended with {} instead of {}", rendu, code));
  if (Compter("non appliquée") > 0) Accuser("could not apply a change");
}

void Programme::ExigerEnVie() const {
  if (!FProcessus->EstEnVie()) Accuser("ended by itself");
}

void Programme::Accuser(std::string_view faute) const {
  throw std::runtime_error(fmt::format("{}{} {}", FProcessus->Sortie(), Nom, faute));
}

void Programme::LimiterFichiers(std::optional<std::uintmax_t> taille) const {
  rlimit limite;
  getrlimit(RLIMIT_FSIZE, &limite);
  limite.rlim_cur = taille.value_or(limite.rlim_cur);
  if (prlimit(Pid, RLIMIT_FSIZE, &limite, nullptr) < 0) Accuser("takes no limit");
}

int Programme::Compter(std::string_view mots) const {
  const std::string sortie = FProcessus->Sortie();
  int nombre = 0;
  for (std::size_t i = 0; (i = sortie.find(mots, i)) != sortie.npos; ++i) ++nombre;
  return nombre;
}

double Programme::Megaoctets() const {
  double reservees = 0, residentes = 0;
  std::ifstream(fmt::format("/proc/{}/statm", Pid.load())) >> reservees >> residentes;
  return residentes * getpagesize() / (1 << 20);
}

double Programme::FichiersOuverts() const {
  return static_cast<double>(
      std::ranges::distance(std::filesystem::directory_iterator(fmt::format("/proc/{}/fd", Pid.load()))));
}

Installation::Installation(const std::filesystem::path& programmes, const std::filesystem::path& base)
    : Base(base),
      Serveur("the main server", {{programmes / "CxServeur", base, "--port", "0"}, base.parent_path() / "serveur"},
              "127.0.0.1:"),
      Site("the web server",
           {{programmes / "CxServeurHttp", "-ST", std::to_string(Reseau.Port()), "--", "--port", "0"},
            base.parent_path() / "site"},
           "http://localhost:") {
  std::signal(SIGXFSZ, SIG_IGN);  // the programs inherit it: a full disk sends no signal
}

void Installation::Demarrer() {
  Serveur.Demarrer();
  Recharger([this] { Site.Demarrer(); });
}

void Installation::Arreter() {
  Site.Arreter();
  Serveur.Arreter();
}

void Installation::Recharger(const std::function<void()>& panne) {
  const pid_t site = Site.Pid;
  const int publications = site == 0 ? 0 : Site.Compter(kPubliee);
  ++FEpoque;
  const std::shared_ptr<void> fin(nullptr, [this](void*) { ++FEpoque; });
  panne();
  Patienter("the site to come back", [&] {
    Serveur.ExigerEnVie();
    Site.ExigerEnVie();
    return Site.Compter(kPubliee) > (Site.Pid == site ? publications : 0);
  });
}
