#include "plateforme/fichiers/creation.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <tuple>

namespace fs = std::filesystem;

void DonnerAuProprietaireDuDossier(const Descripteur& nouveau, const fs::path& chemin) {
  struct stat dossier;
  const fs::path parent = chemin.has_parent_path() ? chemin.parent_path() : ".";
  if (!nouveau || geteuid() != 0 || stat(parent.c_str(), &dossier) < 0 || dossier.st_uid == 0) return;
  std::ignore = fchown(nouveau.Numero(), dossier.st_uid, dossier.st_gid);
}

Descripteur OuvrirOuCreer(const fs::path& chemin, int acces, Lecteurs lecteurs) {
  const mode_t droits = lecteurs == Lecteurs::Proprietaire ? 0600 : 0666;
  // In two steps: root must give away no file that was there, perhaps by way of a link.
  Descripteur nouveau(open(chemin.c_str(), acces | O_CREAT | O_EXCL | O_CLOEXEC, droits));
  if (!nouveau && errno == EEXIST) return Descripteur(open(chemin.c_str(), acces | O_CREAT | O_CLOEXEC, droits));
  DonnerAuProprietaireDuDossier(nouveau, chemin);
  return nouveau;
}

bool CreerUnDossier(const fs::path& dossier, std::error_code& erreur) {
  if (!fs::create_directory(dossier, erreur)) return false;
  constexpr int kCeDossier = O_RDONLY | O_DIRECTORY | O_NOFOLLOW | O_CLOEXEC;
  DonnerAuProprietaireDuDossier(Descripteur(open(dossier.c_str(), kCeDossier)), dossier);
  return true;
}

void CreerDossiers(const fs::path& dossier, std::error_code& erreur) {
  if (dossier.empty() || fs::is_directory(dossier, erreur)) return;
  CreerDossiers(dossier.parent_path(), erreur);
  CreerUnDossier(dossier, erreur);
}
