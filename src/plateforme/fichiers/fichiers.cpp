#include "plateforme/fichiers/fichiers.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <cerrno>
#include <cstdio>
#include <tuple>

#include "plateforme/erreurs_systeme.h"
#include "plateforme/fichiers/copies_partielles.h"
#include "plateforme/fichiers/creation.h"

namespace fs = std::filesystem;

namespace {

[[noreturn]] void Echouer(const char* action, const fs::path& chemin) {
  throw EFichier(action, chemin, std::error_code(errno, std::generic_category()));
}

Octets LireOctets(const Descripteur& fichier, const fs::path& chemin, std::size_t auPlus) {
  struct stat infos;
  if (fstat(fichier.Numero(), &infos) < 0) Echouer("reading", chemin);
  Octets contenu;
  contenu.reserve(std::min(static_cast<std::size_t>(infos.st_size), auPlus));
  std::array<char, 1 << 16> tampon;
  while (contenu.size() < auPlus) {
    const ssize_t lus = read(fichier.Numero(), tampon.data(), std::min(tampon.size(), auPlus - contenu.size()));
    if (lus < 0 && errno != EINTR) Echouer("reading", chemin);
    if (lus == 0) break;
    if (lus > 0) contenu.append(tampon.data(), static_cast<std::size_t>(lus));
  }
  return contenu;
}

void EcrireTout(const Descripteur& fichier, std::string_view contenu, const fs::path& chemin) {
  while (!contenu.empty()) {
    const ssize_t ecrits = write(fichier.Numero(), contenu.data(), contenu.size());
    if (ecrits < 0 && errno != EINTR) Echouer("writing", chemin);
    if (ecrits > 0) contenu.remove_prefix(static_cast<std::size_t>(ecrits));
  }
}

EtatFichier EnEtat(const struct stat& infos) {
  const auto instant = [](const timespec& t) {
    return std::chrono::seconds(t.tv_sec) + std::chrono::nanoseconds(t.tv_nsec);
  };
  return {infos.st_dev, infos.st_ino, static_cast<std::uint64_t>(infos.st_size), instant(infos.st_mtim),
          instant(infos.st_ctim)};
}

// Some network volumes have nothing to flush for a folder, and say so with EINVAL.
void Synchroniser(const Descripteur& fichier, const fs::path& chemin) {
  if (fsync(fichier.Numero()) < 0 && errno != EINVAL) Echouer("flushing", chemin);
}

// The owner too, where that is allowed: what root saves must stay open to the account of the service.
void ReprendreDroits(const Descripteur& fichier, const struct stat& ancien, const fs::path& chemin) {
  if (fchown(fichier.Numero(), ancien.st_uid, ancien.st_gid) < 0) {
    std::ignore = fchown(fichier.Numero(), static_cast<uid_t>(-1), ancien.st_gid);
  }
  if (fchmod(fichier.Numero(), ancien.st_mode & 07777) < 0) Echouer("writing", chemin);
}

}  // namespace

EFichier::EFichier(const char* action, const fs::path& chemin, std::error_code erreur)
    : filesystem_error(action, chemin, erreur),
      FTexte(std::make_shared<std::string>(RaisonSysteme(erreur) + " (" + chemin.string() + ")")) {}

EFichier::EFichier(const std::string& phrase, std::error_code erreur)
    : filesystem_error(phrase, erreur), FTexte(std::make_shared<std::string>(phrase + ". " + RaisonSysteme(erreur))) {}

Descripteur::~Descripteur() {
  if (FNumero >= 0) close(FNumero);
}

std::optional<Octets> TryLireFichier(const fs::path& chemin, std::size_t auPlus) {
  const Descripteur fichier(open(chemin.c_str(), O_RDONLY | O_CLOEXEC));
  if (!fichier && errno == ENOENT) return {};
  if (!fichier) Echouer("opening", chemin);
  return LireOctets(fichier, chemin, auPlus);
}

Octets LireFichier(const fs::path& chemin) {
  auto contenu = TryLireFichier(chemin);
  if (!contenu) Echouer("opening", chemin);
  return *std::move(contenu);
}

Octets LireFichier(const Descripteur& fichier) { return LireOctets(fichier, "open file", Octets::npos); }

fs::path CibleDuLien(fs::path chemin) {
  constexpr int kLiensAuPlus = 40;  // as the system: the next call on a loop fails
  std::error_code pasUnLien;
  for (int i = 0; i < kLiensAuPlus; ++i) {
    const fs::path cible = fs::read_symlink(chemin, pasUnLien);
    if (pasUnLien) break;
    chemin = chemin.parent_path() / cible;
  }
  return chemin;
}

bool RenommerSansRemplacer(const fs::path& ancien, const fs::path& nouveau) {
  if (ancien.lexically_normal() == nouveau.lexically_normal() && fs::exists(ancien)) return true;
  if (renameat2(AT_FDCWD, ancien.c_str(), AT_FDCWD, nouveau.c_str(), RENAME_NOREPLACE) == 0) return true;
  // Network volumes may not know the flag: a second name is refused as surely.
  if (errno == EINVAL && link(ancien.c_str(), nouveau.c_str()) == 0 && unlink(ancien.c_str()) == 0) return true;
  if (errno != EEXIST) Echouer("renaming", ancien);
  return false;
}

Descripteur RemplacerFichier(const fs::path& nom, std::string_view contenu, Lecteurs lecteurs) {
  const fs::path chemin = CibleDuLien(nom);
  const fs::path dossier = chemin.has_parent_path() ? chemin.parent_path() : ".";
  const fs::path provisoire = NomDeCopiePartielle(chemin);
  struct stat ancien;
  const bool existe = stat(chemin.c_str(), &ancien) == 0;
  if (!existe && errno != ENOENT) Echouer("writing", chemin);
  const mode_t droits = existe || lecteurs == Lecteurs::Proprietaire ? 0600 : 0666;
  Descripteur fichier(open(provisoire.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, droits));
  if (!fichier) Echouer("writing beside", chemin);
  try {
    existe ? ReprendreDroits(fichier, ancien, chemin) : DonnerAuProprietaireDuDossier(fichier, chemin);
    EcrireTout(fichier, contenu, chemin);
    Synchroniser(fichier, chemin);
    if (rename(provisoire.c_str(), chemin.c_str()) < 0) Echouer("replacing", chemin);
  } catch (...) {
    unlink(provisoire.c_str());
    throw;
  }
  Synchroniser(Descripteur(open(dossier.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)), dossier);
  return fichier;
}

void SynchroniserFichier(const fs::path& chemin) {
  const Descripteur fichier(open(chemin.c_str(), O_RDONLY | O_CLOEXEC));
  if (!fichier) Echouer("opening", chemin);
  Synchroniser(fichier, chemin);
}

void CreerDossierPrive(const fs::path& dossier) {
  fs::create_directories(dossier.parent_path());
  if (mkdir(dossier.c_str(), 0700) == 0) return;
  struct stat infos;
  if (errno != EEXIST || lstat(dossier.c_str(), &infos) < 0) Echouer("creating", dossier);
  errno = EPERM;  // a link or a folder that another account has put there
  if (!S_ISDIR(infos.st_mode) || infos.st_uid != geteuid() || chmod(dossier.c_str(), 0700) < 0) {
    Echouer("creating", dossier);
  }
}

Descripteur VerrouillerFichier(const fs::path& chemin) {
  Descripteur fichier = OuvrirOuCreer(chemin, O_RDWR);
  if (!fichier) Echouer("opening", chemin);
  while (flock(fichier.Numero(), LOCK_EX) < 0) {
    if (errno != EINTR) Echouer("locking", chemin);
  }
  return fichier;
}

std::optional<EtatFichier> TryEtat(const std::string& chemin) {
  struct stat infos;
  if (stat(chemin.c_str(), &infos) < 0 || !S_ISREG(infos.st_mode)) return {};
  return EnEtat(infos);
}

EtatFichier Etat(const Descripteur& fichier) {
  struct stat infos;
  if (fstat(fichier.Numero(), &infos) < 0) Echouer("reading", "open file");
  return EnEtat(infos);
}

Descripteur OuvrirEnLecture(const fs::path& chemin) {
  Descripteur fichier(open(chemin.c_str(), O_RDONLY | O_CLOEXEC));
  if (!fichier) Echouer("opening", chemin);
  return fichier;
}

Descripteur TryOuvrir(const fs::path& chemin) {
  Descripteur fichier(open(chemin.c_str(), O_RDWR | O_CLOEXEC));
  if (!fichier && errno != ENOENT) return OuvrirEnLecture(chemin);
  return fichier;
}

Descripteur CreerFichierProvisoire() {
  const fs::path dossier = fs::temp_directory_path();
  std::string nom = (dossier / "XXXXXX").string();
  Descripteur fichier(mkostemp(nom.data(), O_CLOEXEC));
  if (!fichier) Echouer("creating a file in", dossier);
  unlink(nom.c_str());
  return fichier;
}

std::size_t LireMorceau(const Descripteur& fichier, std::uint64_t position, char* tampon, std::size_t taille) {
  std::size_t faits = 0;
  while (faits < taille) {
    const ssize_t lus = pread(fichier.Numero(), tampon + faits, taille - faits, static_cast<off_t>(position + faits));
    if (lus < 0 && errno != EINTR) Echouer("reading", "open file");
    if (lus == 0) break;
    if (lus > 0) faits += static_cast<std::size_t>(lus);
  }
  return faits;
}

void AjouterMorceau(const Descripteur& fichier, std::string_view octets) { EcrireTout(fichier, octets, "open file"); }

void EcrireMorceau(const Descripteur& fichier, std::uint64_t position, std::string_view octets) {
  while (!octets.empty()) {
    const ssize_t ecrits = pwrite(fichier.Numero(), octets.data(), octets.size(), static_cast<off_t>(position));
    if (ecrits < 0 && errno != EINTR) Echouer("writing", "open file");
    if (ecrits <= 0) continue;
    octets.remove_prefix(static_cast<std::size_t>(ecrits));
    position += static_cast<std::uint64_t>(ecrits);
  }
}

void CouperFichier(const Descripteur& fichier, std::uint64_t taille) {
  if (ftruncate(fichier.Numero(), static_cast<off_t>(taille)) < 0) Echouer("writing", "open file");
}

void SynchroniserFichier(const Descripteur& fichier) { Synchroniser(fichier, "open file"); }

void DevancerSynchronisation(const Descripteur& fichier, std::uint64_t position) {
  sync_file_range(fichier.Numero(), static_cast<off_t>(position), 0, SYNC_FILE_RANGE_WRITE);
}
