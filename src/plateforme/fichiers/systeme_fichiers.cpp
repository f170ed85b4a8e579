/*
 * Walks and empties folder trees through open descriptors, and reads the dates and the volume of a
 * path. A DossierOuvert is opened by path once; from then on Ouvrir, Entrees and Supprimer name
 * things relative to its descriptor, so a parent that is renamed or replaced meanwhile does not
 * lead them elsewhere. Its path serves error messages. Failures to open or list are thrown, failed
 * deletions come back as error codes, and the two Try functions return nothing.
 */
#include "plateforme/fichiers/systeme_fichiers.h"

#include <dirent.h>
#include <fcntl.h>
#include <linux/magic.h>
#include <sys/stat.h>
#include <sys/statfs.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <cerrno>
#include <cstring>
#include <memory>

namespace fs = std::filesystem;

namespace {

constexpr int kOuvertureDossier = O_RDONLY | O_DIRECTORY | O_CLOEXEC;

std::error_code DerniereErreur() { return {errno, std::generic_category()}; }

std::chrono::system_clock::time_point EnInstant(const statx_timestamp& date) {
  // The nanoseconds count forward even before 1970: -1 s and 500000000 ns give half a second
  // before the epoch.
  const auto duree = std::chrono::seconds(date.tv_sec) + std::chrono::nanoseconds(date.tv_nsec);
  return std::chrono::system_clock::time_point(std::chrono::duration_cast<std::chrono::system_clock::duration>(duree));
}

}  // namespace

DossierOuvert::DossierOuvert(const fs::path& chemin)
    : DossierOuvert(Descripteur(open(chemin.c_str(), kOuvertureDossier | O_NOFOLLOW)), chemin) {}

DossierOuvert::DossierOuvert(Descripteur descripteur, const fs::path& chemin)
    : FDescripteur(std::move(descripteur)), FChemin(chemin) {
  if (!FDescripteur) throw EFichier("opening folder", chemin, DerniereErreur());
}

DossierOuvert DossierOuvert::Ouvrir(const std::string& nom) const {
  // O_NOFOLLOW makes this fail on a link and O_DIRECTORY on a plain file, even if `nom` was a
  // folder when it was listed.
  return {Descripteur(openat(FDescripteur.Numero(), nom.c_str(), kOuvertureDossier | O_NOFOLLOW)), FChemin / nom};
}

// Opening "." anew, rather than duplicating the descriptor, gives each listing its own read
// position, so a second call starts at the first entry again.
std::vector<DossierOuvert::Entree> DossierOuvert::Entrees() const {
  // A descriptor of its own, which the listing closes.
  const std::unique_ptr<DIR, int (*)(DIR*)> liste(fdopendir(openat(FDescripteur.Numero(), ".", kOuvertureDossier)),
                                                  closedir);
  if (!liste) throw EFichier("listing", FChemin, DerniereErreur());
  std::vector<Entree> entrees;
  while (const dirent* suivante = readdir(liste.get())) {
    const std::string nom = suivante->d_name;
    struct stat infos;
    if (nom == "." || nom == "..") continue;
    // The link itself is described, not its target: a link to a folder gets estDossier false, and
    // Supprimer then unlinks it as a file.
    if (fstatat(FDescripteur.Numero(), nom.c_str(), &infos, AT_SYMLINK_NOFOLLOW) < 0) continue;  // gone meanwhile
    entrees.push_back({nom, S_ISDIR(infos.st_mode), infos.st_mode});
  }
  std::ranges::sort(entrees, {}, &Entree::nom);
  return entrees;
}

std::error_code DossierOuvert::Supprimer(const Entree& entree) const {
  const int echec = unlinkat(FDescripteur.Numero(), entree.nom.c_str(), entree.estDossier ? AT_REMOVEDIR : 0);
  return echec ? DerniereErreur() : std::error_code();
}

std::error_code SupprimerDossierVide(const fs::path& dossier) {
  return rmdir(dossier.c_str()) < 0 ? DerniereErreur() : std::error_code();
}

std::optional<DatesFichier> TryDatesFichier(const fs::path& chemin) {
  struct statx infos;
  if (statx(AT_FDCWD, chemin.c_str(), 0, STATX_BTIME | STATX_MTIME, &infos) < 0) return {};
  // The kernel sets in stx_mask what it really filled in; without STATX_BTIME the birth time means
  // nothing.
  const statx_timestamp& creation = infos.stx_mask & STATX_BTIME ? infos.stx_btime : infos.stx_mtime;
  return DatesFichier{EnInstant(creation), EnInstant(infos.stx_mtime)};
}

std::optional<Volume> TryVolume(const fs::path& chemin) {
  constexpr std::array<std::uint32_t, 6> distants = {NFS_SUPER_MAGIC,  SMB_SUPER_MAGIC, CIFS_SUPER_MAGIC,
                                                     SMB2_SUPER_MAGIC, AFS_SUPER_MAGIC, V9FS_MAGIC};
  struct statfs infos;
  if (statfs(chemin.c_str(), &infos) < 0) return {};
  Volume volume{};
  std::memcpy(&volume.identifiant, &infos.f_fsid, sizeof(volume.identifiant));
  // Some of these constants have their top bit set, so both sides are compared as unsigned 32-bit
  // numbers, whatever the signedness of f_type.
  volume.distant = std::ranges::find(distants, static_cast<std::uint32_t>(infos.f_type)) != distants.end();
  return volume;
}
