/*
 * Deals with the system around the process: its account, its signals, the lock on a folder, the
 * service manager and the programs it starts. ExecuterCommande makes a pipe, has Lancer start the
 * program with its standard output on it, reads that to the end and then collects the exit code.
 * The descriptors made here are close-on-exec, so started programs do not inherit them.
 */
#include "plateforme/processus.h"

#include <fcntl.h>
#include <grp.h>
#include <pwd.h>
#include <spawn.h>
#include <sys/epoll.h>
#include <sys/file.h>
#include <sys/signalfd.h>
#include <sys/socket.h>
#include <sys/stat.h>
#include <sys/un.h>
#include <sys/wait.h>
#include <unistd.h>

#include <array>
#include <cerrno>
#include <csignal>
#include <cstdlib>
#include <cstring>
#include <system_error>

extern char** environ;

namespace fs = std::filesystem;

namespace {

sigset_t SignauxDeFin() {
  sigset_t signaux;
  sigemptyset(&signaux);
  sigaddset(&signaux, SIGTERM);
  sigaddset(&signaux, SIGINT);
  return signaux;
}

std::string LireJusquALaFin(int descripteur) {
  std::string texte;
  std::array<char, 4096> tampon;
  while (true) {
    const ssize_t lus = read(descripteur, tampon.data(), tampon.size());
    if (lus < 0 && errno == EINTR) continue;
    // An error other than an interruption counts as the end: what was read so far is returned.
    if (lus <= 0) return texte;
    texte.append(tampon.data(), static_cast<std::size_t>(lus));
  }
}

// The program keeps some signals to itself; what it starts must receive them.
void RendreLesSignaux(posix_spawnattr_t& attributs) {
  sigset_t signaux;
  sigemptyset(&signaux);
  // The set is used twice: still empty as the mask, so that nothing is blocked, then with the two
  // signals to reset. Ignored signals stay ignored across an exec, so a child would otherwise
  // inherit that from Signaux.
  posix_spawnattr_setsigmask(&attributs, &signaux);
  sigaddset(&signaux, SIGHUP);
  sigaddset(&signaux, SIGPIPE);
  posix_spawnattr_setsigdefault(&attributs, &signaux);
  posix_spawnattr_setflags(&attributs, POSIX_SPAWN_SETSIGMASK | POSIX_SPAWN_SETSIGDEF);
}

pid_t Lancer(const std::vector<std::string>& arguments, int sortie) {
  std::vector<char*> argv;
  // The pointers borrow from `arguments`, which must stay unchanged until the spawn returns.
  for (const std::string& argument : arguments) argv.push_back(const_cast<char*>(argument.c_str()));
  argv.push_back(nullptr);
  posix_spawn_file_actions_t actions;
  posix_spawn_file_actions_init(&actions);
  // The copy made by dup2 does not carry the close-on-exec flag, so it survives while the pipe's
  // own ends close.
  posix_spawn_file_actions_adddup2(&actions, sortie, STDOUT_FILENO);
  posix_spawnattr_t attributs;
  posix_spawnattr_init(&attributs);
  RendreLesSignaux(attributs);
  pid_t processus;
  // Returns the error number itself instead of setting errno.
  const int erreur = posix_spawnp(&processus, argv[0], &actions, &attributs, argv.data(), environ);
  posix_spawn_file_actions_destroy(&actions);
  posix_spawnattr_destroy(&attributs);
  return erreur == 0 ? processus : -1;
}

}  // namespace

fs::path CheminExecutable() { return fs::read_symlink("/proc/self/exe"); }

bool PrendreLeCompteDuDossier(const fs::path& dossier) {
  struct stat infos;
  // True also when there is nothing to change: the process is not root, or the folder is root's
  // own.
  if (geteuid() != 0 || stat(dossier.empty() ? "." : dossier.c_str(), &infos) < 0 || infos.st_uid == 0) return true;
  const passwd* const compte = getpwuid(infos.st_uid);
  // An owner without an account entry gets the folder's group and no supplementary ones.
  const gid_t groupe = compte ? compte->pw_gid : infos.st_gid;
  const int groupes = compte ? initgroups(compte->pw_name, groupe) : setgroups(0, nullptr);
  // The user comes last: after setuid the process may no longer change its groups.
  return groupes == 0 && setgid(groupe) == 0 && setuid(infos.st_uid) == 0;
}

Signaux::Signaux(Boucle& boucle, Tache surFin) {
  std::signal(SIGHUP, SIG_IGN);
  std::signal(SIGPIPE, SIG_IGN);
  const sigset_t signaux = SignauxDeFin();
  // Without blocking, the default action would end the process before the descriptor could deliver
  // the signal.
  pthread_sigmask(SIG_BLOCK, &signaux, nullptr);
  FDescripteur = Descripteur(signalfd(-1, &signaux, SFD_CLOEXEC | SFD_NONBLOCK));
  if (!FDescripteur) throw std::system_error(errno, std::generic_category(), "signals");
  FSurveillance = boucle.Surveiller(FDescripteur.Numero(), EPOLLIN, [this, surFin = std::move(surFin)](std::uint32_t) {
    signalfd_siginfo infos;
    // Takes the signal off the descriptor, which would otherwise stay readable and call again.
    [[maybe_unused]] const auto lus = read(FDescripteur.Numero(), &infos, sizeof(infos));
    surFin();
  });
}

Descripteur VerrouillerDossier(const fs::path& dossier) {
  Descripteur verrou(open(dossier.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC));
  if (!verrou) throw EFichier("locking", dossier, std::error_code(errno, std::generic_category()));
  if (flock(verrou.Numero(), LOCK_EX | LOCK_NB) == 0) return verrou;
  // EWOULDBLOCK alone means that the lock is held elsewhere; other errors are thrown.
  if (errno != EWOULDBLOCK) throw EFichier("locking", dossier, std::error_code(errno, std::generic_category()));
  return {};
}

void NotifierGestionnaireServices(std::string_view etat) {
  const char* adresse = std::getenv("NOTIFY_SOCKET");
  sockaddr_un pair{.sun_family = AF_UNIX, .sun_path = {}};
  if (!adresse || !*adresse || std::strlen(adresse) >= sizeof(pair.sun_path)) return;
  std::strcpy(pair.sun_path, adresse);
  // An abstract name has no terminator, and zeros after it would belong to it, so the exact length
  // is passed. It is taken before '@' becomes a zero, where strlen would stop: "@abc" counts 4.
  const auto taille = static_cast<socklen_t>(offsetof(sockaddr_un, sun_path) + std::strlen(adresse));
  if (pair.sun_path[0] == '@') pair.sun_path[0] = '\0';  // a name outside the file system
  const Descripteur prise(socket(AF_UNIX, SOCK_DGRAM | SOCK_CLOEXEC, 0));
  sendto(prise.Numero(), etat.data(), etat.size(), MSG_NOSIGNAL, reinterpret_cast<sockaddr*>(&pair), taille);
}

Octets LireSecretService(std::string_view nom) {
  const char* dossier = std::getenv("CREDENTIALS_DIRECTORY");
  return dossier ? TryLireFichier(fs::path(dossier) / nom).value_or("") : "";
}

ResultatCommande ExecuterCommande(const std::vector<std::string>& arguments) {
  int bouts[2];
  if (pipe2(bouts, O_CLOEXEC) < 0) throw std::system_error(errno, std::generic_category(), "pipe");
  const Descripteur lecture(bouts[0]);
  Descripteur ecriture(bouts[1]);
  const pid_t processus = Lancer(arguments, ecriture.Numero());
  if (processus < 0) return {};
  ecriture = Descripteur();  // else the reading would never end
  // Read before waiting: a program that fills the pipe would block, and waitpid would never
  // return.
  ResultatCommande resultat{.sortie = LireJusquALaFin(lecture.Numero())};
  int statut = 0;
  const bool attendu = TEMP_FAILURE_RETRY(waitpid(processus, &statut, 0)) == processus;
  // A program killed by a signal has no exit code and keeps the -1.
  if (attendu && WIFEXITED(statut)) resultat.code = WEXITSTATUS(statut);
  return resultat;
}
