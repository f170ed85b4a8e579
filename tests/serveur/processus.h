#pragma once

#include <fcntl.h>
#include <poll.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <map>
#include <thread>

#include "plateforme/reseau/prises.h"

// The browser client of a build, in a web root that has copies of documents of its own.
inline void PreterWwwroot(const std::filesystem::path& construction, const std::filesystem::path& dossier) {
  std::filesystem::create_directories(dossier / "wwwroot");
  std::error_code sansEffet;
  for (const auto& entree : std::filesystem::directory_iterator(construction / "wwwroot", sansEffet)) {
    const std::filesystem::path nom = entree.path().filename();
    if (nom != "DocumentsJoints") create_symlink(entree.path(), dossier / "wwwroot" / nom, sansEffet);
  }
}

// A program that runs beside the test, with a folder of its own for its settings and its output.
class Processus {
 public:
  struct Depart {
    std::vector<std::string> Commande;
    std::filesystem::path Dossier;
    std::string Entree;  // all of its standard input
    std::string Ecran;   // its display; none: no window
  };

  explicit Processus(Depart depart) : FSortie(depart.Dossier / "sortie") {
    const std::filesystem::path& dossier = depart.Dossier;
    std::filesystem::create_directories(dossier);
    for (const char* nom : {"Config.lng", "CxServeurHttp.fr.langue"}) {
      std::error_code dejaLa;
      create_symlink(std::filesystem::absolute(depart.Commande[0]).parent_path() / nom, dossier / nom, dejaLa);
    }
    PreterWwwroot(std::filesystem::absolute(depart.Commande[0]).parent_path(), dossier);
    RemplacerFichier(dossier / "entree", depart.Entree);
    RemplacerFichier(FSortie, "");
    Lancer(depart);
  }
  ~Processus() { Arreter(SIGKILL); }
  Processus(const Processus&) = delete;

  pid_t Pid() const { return FPid; }
  bool EstEnVie() const {
    siginfo_t fin{};
    return FPid != 0 && waitid(P_PID, static_cast<id_t>(FPid), &fin, WEXITED | WNOHANG | WNOWAIT) == 0 && !fin.si_pid;
  }
  std::string Sortie() const { return LireFichier(FSortie); }
  // The number that it writes behind these words; 0 when it has not within a minute.
  std::uint16_t PortApres(std::string_view mots) const {
    for (int essai = 0; essai < 30'000; ++essai, std::this_thread::sleep_for(std::chrono::milliseconds(2))) {
      const std::string sortie = Sortie();
      const std::size_t debut = sortie.find(mots);
      if (debut != sortie.npos) return static_cast<std::uint16_t>(std::atoi(&sortie[debut + mots.size()]));
    }
    return 0;
  }
  // Its exit code; -1 when a signal ended it. The signal 0 only waits.
  int Arreter(int signal) {
    if (FPid == 0) return -1;
    int etat = 0;
    kill(FPid, signal);
    waitpid(std::exchange(FPid, 0), &etat, 0);
    return WIFEXITED(etat) ? WEXITSTATUS(etat) : -1;
  }

 private:
  static std::vector<std::string> Environnement(const Depart& depart) {
    const std::filesystem::path& dossier = depart.Dossier;
    const std::map<std::string, std::string, std::less<>> siennes = {
        {"DISPLAY", depart.Ecran},
        {"ORSOLEN_DOSSIER", dossier / ""},
        {"ORSOLEN_REGISTRE_MACHINE", dossier / "machine.reg"},
        {"APPDATA", dossier / "utilisateur"},
        {"CREDENTIALS_DIRECTORY", dossier}};
    std::vector<std::string> variables;
    for (const auto& [nom, valeur] : siennes) {
      if (!valeur.empty()) variables.push_back(nom + '=' + valeur);
    }
    for (char** variable = environ; *variable; ++variable) {
      const std::string_view texte = *variable;
      if (!siennes.contains(texte.substr(0, texte.find('=')))) variables.emplace_back(texte);
    }
    return variables;
  }
  static std::vector<char*> Pointeurs(std::vector<std::string>& textes) {
    std::vector<char*> pointeurs;
    for (std::string& texte : textes) pointeurs.push_back(texte.data());
    pointeurs.push_back(nullptr);
    return pointeurs;
  }

  // The child allocates nothing: another thread may have held the allocator's lock when it was born.
  void Lancer(Depart& depart) {
    std::vector<std::string> environnement = Environnement(depart);
    const std::vector<char*> mots = Pointeurs(depart.Commande), variables = Pointeurs(environnement);
    const std::filesystem::path entree = depart.Dossier / "entree";
    if ((FPid = fork()) != 0) return;
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    sigset_t aucun;  // a test with windows blocks SIGTERM, and its children would too
    sigemptyset(&aucun);
    sigprocmask(SIG_SETMASK, &aucun, nullptr);
    dup2(open(entree.c_str(), O_RDONLY), STDIN_FILENO);
    dup2(open(FSortie.c_str(), O_WRONLY | O_APPEND), STDERR_FILENO);
    dup2(STDERR_FILENO, STDOUT_FILENO);
    execvpe(mots[0], mots.data(), variables.data());
    _exit(127);
  }

  std::filesystem::path FSortie;
  pid_t FPid = 0;
};

// One question and its answer after the other, over a connection to this machine.
class Dialogueur {
 public:
  explicit Dialogueur(std::uint16_t port) : FPrise(ConnecterTcp(TIPAddress::Loopback(), port)) {}

  void Dire(std::string_view octets) {
    while (!octets.empty()) {
      pollfd attente{FPrise.Numero(), POLLOUT, 0};
      const std::ptrdiff_t envoyes = poll(&attente, 1, 60'000) == 1 ? Envoyer(FPrise, octets) : kPriseFermee;
      if (envoyes == kPriseFermee) return;  // who reads will be told
      octets.remove_prefix(static_cast<std::size_t>(envoyes));
    }
  }
  std::string Lire(std::size_t taille) {
    while (FRecu.size() < taille) Attendre();
    std::string lu = FRecu.substr(0, taille);
    FRecu.erase(0, taille);
    return lu;
  }
  std::string LireJusqua(std::string_view fin) {
    while (FRecu.find(fin) == FRecu.npos) Attendre();
    return Lire(FRecu.find(fin) + fin.size());
  }
  // The next answer of a web server.
  struct ReponseHttp {
    std::string Entete, Corps;
  };
  ReponseHttp LireReponse() {
    const std::string entete = LireJusqua("\r\n\r\n");
    return {entete, Lire(std::stoul(entete.substr(entete.find("Content-Length: ") + 16)))};
  }
  // All of it, its status line first.
  std::string Page(const std::string& chemin) {
    Dire("GET " + chemin + " HTTP/1.1\r\n\r\n");
    const auto [entete, corps] = LireReponse();
    return entete + corps;
  }

 private:
  void Attendre() {
    pollfd attente{FPrise.Numero(), POLLIN, 0};
    char tampon[1 << 16];
    const std::ptrdiff_t lus = poll(&attente, 1, 60'000) == 1 ? Recevoir(FPrise, tampon, sizeof(tampon)) : kPriseFermee;
    if (lus == kPriseFermee) throw std::runtime_error("the program does not answer");
    FRecu.append(tampon, static_cast<std::size_t>(lus));
  }

  Descripteur FPrise;
  std::string FRecu;
};
