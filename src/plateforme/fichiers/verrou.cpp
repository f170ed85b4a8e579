/*
 * Locks a companion file instead of the target, one byte for each part: byte 0 for `acces`, byte 1
 * for `ecriture`. The returned object owns the open file, and the locks last as long as that does.
 */
#include "plateforme/fichiers/verrou.h"

#include <fcntl.h>

#include <cerrno>

#include "plateforme/fichiers/creation.h"

namespace {

// False when somebody else holds the part. The lock belongs to the open file, not to the process.
bool PrendreOctet(const Descripteur& fichier, off_t octet, Prise part, const std::filesystem::path& chemin) {
  if (part == Prise::Aucune) return true;
  struct flock verrou = {};
  verrou.l_type = part == Prise::Exclusive ? F_WRLCK : F_RDLCK;
  verrou.l_whence = SEEK_SET;
  verrou.l_start = octet;
  verrou.l_len = 1;
  // Does not wait. Locks of this kind require l_pid to be 0, which the empty initializer sees to.
  if (fcntl(fichier.Numero(), F_OFD_SETLK, &verrou) == 0) return true;
  if (errno == EAGAIN || errno == EACCES) return false;
  throw EFichier("locking", chemin, std::error_code(errno, std::generic_category()));
}

}  // namespace

std::optional<VerrouFichier> VerrouFichier::Prendre(const std::filesystem::path& chemin, Prise acces, Prise ecriture) {
  const std::filesystem::path cible = CibleDuLien(chemin);
  const std::filesystem::path cote = cible.parent_path() / ("." + cible.filename().string() + ".lock");
  Descripteur fichier = OuvrirOuCreer(cote, O_RDWR);
  const bool lectureSeule = acces != Prise::Exclusive && ecriture != Prise::Exclusive;
  if (!fichier && lectureSeule && (errno == EACCES || errno == EROFS)) {
    // A shared lock needs no more than read access. If even that fails, the caller gets an object
    // that holds nothing.
    fichier = Descripteur(open(cote.c_str(), O_RDONLY | O_CLOEXEC));
    if (!fichier) return VerrouFichier(std::move(fichier));
  }
  if (!fichier) throw EFichier("locking", chemin, std::error_code(errno, std::generic_category()));
  // When byte 1 is refused, `fichier` goes at the return and takes the lock on byte 0 with it.
  if (!PrendreOctet(fichier, 0, acces, chemin) || !PrendreOctet(fichier, 1, ecriture, chemin)) return {};
  return VerrouFichier(std::move(fichier));
}
