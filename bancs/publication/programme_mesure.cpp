#include "programme_mesure.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <poll.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <fstream>
#include <thread>

#include "web/sessions/codage_flux.h"

namespace fs = std::filesystem;

namespace {

// What follows a word in a file; 0 when it is not there.
double NombreApres(const fs::path& fichier, std::string_view mot) {
  std::ifstream flux(fichier);
  for (std::string ligne; std::getline(flux, ligne);) {
    if (const auto debut = ligne.find(mot); debut != std::string::npos)
      return std::stod(ligne.substr(debut + mot.size()));
  }
  return 0;
}

void Attendre(const Descripteur& prise, short evenement) {
  pollfd attente{prise.Numero(), evenement, 0};
  if (poll(&attente, 1, 60'000) != 1) throw std::runtime_error("the program does not answer");
}

std::string Echapper(std::string_view texte) {
  std::string echappe;
  for (const char c : texte) c == '&' || c == '%' || c == '+' ? echappe += fmt::format("%{:02X}", c) : echappe += c;
  return echappe;
}

}  // namespace

ProgrammeMesure::ProgrammeMesure(const fs::path& programme, const fs::path& base) {
  const fs::path dossier = base.parent_path(), sortie = dossier / "sortie";
  for (const char* nom : {"Config.lng", "CxServeurHttp.fr.langue", "wwwroot"}) {
    fs::create_symlink(fs::absolute(programme).parent_path() / nom, dossier / nom);
  }
  FProcessus = fork();
  if (FProcessus == 0) {
    dup2(creat(sortie.c_str(), 0600), STDERR_FILENO);
    unsetenv("DISPLAY");
    setenv("ORSOLEN_DOSSIER", (dossier / "").c_str(), 1);
    setenv("ORSOLEN_REGISTRE_MACHINE", (dossier / "machine.reg").c_str(), 1);
    setenv("APPDATA", (dossier / "utilisateur").c_str(), 1);
    execl(programme.c_str(), programme.c_str(), "--", "--port", "0", "--base", base.c_str(), nullptr);
    _exit(127);
  }
  while ((FPort = static_cast<std::uint16_t>(NombreApres(sortie, "http://localhost:"))) == 0) {
    if (waitpid(FProcessus, nullptr, WNOHANG) != 0) throw std::runtime_error("the program did not start");
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
  }
  clock_getcpuclockid(FProcessus, &FHorloge);
  std::ofstream(fmt::format("/proc/{}/clear_refs", FProcessus)) << 5;  // forgets the peak of the loading
  FMegaoctetsCharge = Megaoctets();
}

ProgrammeMesure::~ProgrammeMesure() {
  kill(FProcessus, SIGKILL);
  waitpid(FProcessus, nullptr, 0);
}

double ProgrammeMesure::Microsecondes() const {
  timespec temps{};
  clock_gettime(FHorloge, &temps);
  return 1e6 * static_cast<double>(temps.tv_sec) + 1e-3 * static_cast<double>(temps.tv_nsec);
}

double ProgrammeMesure::Megaoctets() const {
  return NombreApres(fmt::format("/proc/{}/status", FProcessus), "VmHWM:") / 1024;
}

Visiteur::Visiteur(const ProgrammeMesure& programme) : FPrise(programme.Connecter()) {
  Envoyer(Appel("FonctionParametres", fmt::format("<Espace G=\"{}\"/>", int{HttpEspace_Etudiants})));
  FSession = static_cast<Cardinal>(std::stoul(Recevoir()));
  if (FSession == 0) throw std::runtime_error("no session");
}

std::string Visiteur::Appel(std::string_view nom, std::string_view parametres, std::string_view entetes) {
  const std::string ordre = CoderFlux(std::to_string(++FOrdre), "", TypeCodageFlux::AES);
  const std::string document = CoderFlux(fmt::format("<P>{}</P>", parametres), "", TypeCodageFlux::ClientLeger);
  return RequetePost(fmt::format("/appelfonctionz{:05}n{}y", FSession, ordre),
                     fmt::format("nomdefonction={}&session={}&numeroordrecommunication={}&parametre={}", nom, FSession,
                                 ordre, Echapper(document)),
                     entetes);
}

void Visiteur::Envoyer(std::string_view octets) {
  while (!octets.empty()) {
    const std::ptrdiff_t passes = ::Envoyer(FPrise, octets);
    if (passes == kPriseFermee) throw std::runtime_error("the program has closed");
    if (passes == 0) Attendre(FPrise, POLLOUT);
    octets.remove_prefix(static_cast<std::size_t>(passes));
  }
}

std::string Visiteur::Recevoir() {
  constexpr std::string_view kLongueur = "Content-Length: ";
  while (true) {
    if (const std::size_t fin = FRecu.find("\r\n\r\n"); fin != std::string::npos) {
      const std::size_t taille = std::stoul(FRecu.substr(FRecu.find(kLongueur) + kLongueur.size(), 20));
      if (FRecu.size() >= fin + 4 + taille) {
        if (!FRecu.starts_with("HTTP/1.1 200")) throw std::runtime_error(FRecu.substr(0, FRecu.find('\r')));
        std::string corps = FRecu.substr(fin + 4, taille);
        FRecu.erase(0, fin + 4 + taille);
        return corps;
      }
    }
    char tampon[1 << 16];
    const std::ptrdiff_t lus = ::Recevoir(FPrise, tampon, sizeof(tampon));
    if (lus == kPriseFermee) throw std::runtime_error("the program has closed");
    if (lus == 0) Attendre(FPrise, POLLIN);
    FRecu.append(tampon, static_cast<std::size_t>(lus));
  }
}

std::string Visiteur::Appeler(std::string_view nom, std::string_view parametres) {
  Envoyer(Appel(nom, parametres));
  const std::string corps = Recevoir();
  if (corps.starts_with("0##")) throw std::runtime_error("the session is over");
  return DecoderFlux(corps.substr(corps.find("&&") + 2), "", TypeCodageFlux::ClientLeger);
}

std::vector<std::string> Visiteur::Idents(TypeHttpRessourceInternet genre) {
  constexpr std::string_view kNumeros = "<Numero T=\"3\">";
  const std::string liste = Appeler("FonctionRenvoyerListeDeRessource", ParametresListe(genre, "*"));
  std::vector<std::string> idents;
  for (std::size_t debut = liste.find(kNumeros) + kNumeros.size(), fin = 0; liste.at(fin) != '<' || fin == 0;
       debut = fin + 2) {
    fin = liste.find_first_of("!<", debut);
    idents.push_back(liste.substr(debut, fin - debut));
  }
  if (idents.front().empty()) throw std::runtime_error("nobody is listed");
  return idents;
}

std::string RequetePost(std::string_view chemin, std::string_view corps, std::string_view entetes) {
  return fmt::format(
      "POST {} HTTP/1.1\r\nHost: ecole\r\nUser-Agent: Mozilla/5.0 (X11; Linux x86_64; rv:128.0) Gecko/20100101 "
      "Firefox/128.0\r\n{}Content-Length: {}\r\n\r\n{}",
      chemin, entetes, corps.size(), corps);
}

std::string ParametresListe(TypeHttpRessourceInternet genre, std::string_view debut) {
  return fmt::format(R"(<GenreRessource T="1">{}</GenreRessource><GenreRecherche T="1">1</GenreRecherche>)"
                     R"(<NomRessource T="3">{}</NomRessource>)",
                     int{genre}, debut);
}

std::string ParametresSemaine(std::string_view classe, Cardinal semaine, int affichage) {
  return fmt::format(R"(<RessourceInternet G="1" N="{}"/><GenrePeriodeKRT T="1">1</GenrePeriodeKRT>)"
                     R"(<NumeroSemaine T="1">{}</NumeroSemaine><GenreAffichageKRT T="1">{}</GenreAffichageKRT>)",
                     classe, semaine, affichage);
}
