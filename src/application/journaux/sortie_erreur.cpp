#include "application/journaux/sortie_erreur.h"

#include <fcntl.h>
#include <poll.h>
#include <sys/socket.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>

#include "application/langues/traductions.h"
#include "plateforme/fichiers/fichiers.h"

namespace {

constexpr Texte RS_LignesPerdues{"SortieErreur_RS_LignesPerdues", "Lignes perdues, car personne ne les lisait : %d"};
constexpr int kPatienceALaFin = 1000;  // milliseconds

// What is ready takes at least as many bytes at once: a pipe 4096, a terminal somewhat less than 255.
constexpr std::size_t kPrisSansAttente = 128;

bool EstPrete(int patience) {
  pollfd sortie{STDERR_FILENO, POLLOUT, 0};
  return poll(&sortie, 1, patience) > 0;
}

ssize_t EcrireParMorceaux(std::string_view texte) {
  ssize_t ecrits = 0;
  while (!texte.empty() && EstPrete(0)) {
    const ssize_t morceau = write(STDERR_FILENO, texte.data(), std::min(texte.size(), kPrisSansAttente));
    if (morceau <= 0) break;
    texte.remove_prefix(static_cast<std::size_t>(morceau));
    ecrits += morceau;
  }
  return ecrits;
}

// Whether it waits is shared with the shell and other programs, so it is opened once more. That fails for the terminals
// and the pipes of somebody else.
ssize_t EcrireSansAttendre(std::string_view texte) {
  const ssize_t envoyes = send(STDERR_FILENO, texte.data(), texte.size(), MSG_DONTWAIT | MSG_NOSIGNAL);
  if (envoyes >= 0 || errno != ENOTSOCK) return envoyes;
  struct stat genre;
  const bool attend = fstat(STDERR_FILENO, &genre) == 0 && !S_ISREG(genre.st_mode);
  if (!attend) return write(STDERR_FILENO, texte.data(), texte.size());
  const Descripteur sienne(open("/proc/self/fd/2", O_WRONLY | O_NONBLOCK | O_NOCTTY | O_CLOEXEC));
  return sienne ? write(sienne.Numero(), texte.data(), texte.size()) : EcrireParMorceaux(texte);
}

}  // namespace

// The last words of a program may be long, and whoever reads them slow.
SortieErreur::~SortieErreur() {
  while (!FReste.empty() && EstPrete(kPatienceALaFin) && Ecouler()) {
  }
}

void SortieErreur::EcrireLigne(std::string_view ligne) {
  const std::lock_guard verrou(FVerrou);
  if (!FReste.empty()) Ecouler();
  if (!FReste.empty()) {
    ++FPerdues;
    return;
  }
  if (FPerdues > 0) FReste.append(RS_LignesPerdues(FPerdues)).append("\n");
  FReste.append(ligne).append("\n");
  if (Ecouler()) {
    FPerdues = 0;
  } else {
    FReste.clear();
    ++FPerdues;
  }
}

// False when nothing at all could be written.
bool SortieErreur::Ecouler() {
  const ssize_t ecrits = EcrireSansAttendre(FReste);
  if (ecrits <= 0) return false;
  FReste.erase(0, static_cast<std::size_t>(ecrits));
  return true;
}
