#include "plateforme/fichiers/fichier_en_ajout.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <tuple>

#include "plateforme/fichiers/creation.h"

namespace {

struct stat InfosFichierAjout(const Descripteur& descripteur) {
  struct stat infos {};
  fstat(descripteur.Numero(), &infos);
  return infos;
}

}  // namespace

FichierEnAjout::FichierEnAjout(const std::filesystem::path& chemin, Lecteurs lecteurs) : FChemin(chemin) {
  std::error_code erreur;
  CreerDossiers(chemin.parent_path(), erreur);
  FDescripteur = OuvrirOuCreer(chemin, O_WRONLY | O_APPEND, lecteurs);
  if (!FDescripteur) throw EFichier("opening", chemin, std::error_code(errno, std::generic_category()));
}

void FichierEnAjout::Ajouter(std::string_view octets) {
  std::uint64_t fin = Taille();
  const std::uint64_t avant = fin;
  while (!octets.empty()) {
    const ssize_t ecrits = write(FDescripteur.Numero(), octets.data(), octets.size());
    if (ecrits < 0 && errno != EINTR) {
      const std::error_code erreur(errno, std::generic_category());
      // Nothing may stand behind half a line. What somebody else has added meanwhile is not ours to cut.
      if (Taille() == fin) std::ignore = ftruncate(FDescripteur.Numero(), static_cast<off_t>(avant));
      throw EFichier("writing", FChemin, erreur);
    }
    if (ecrits <= 0) continue;
    octets.remove_prefix(static_cast<std::size_t>(ecrits));
    fin += static_cast<std::uint64_t>(ecrits);
  }
}

std::uint64_t FichierEnAjout::Taille() const {
  return static_cast<std::uint64_t>(InfosFichierAjout(FDescripteur).st_size);
}

bool FichierEnAjout::EstSupprime() const { return InfosFichierAjout(FDescripteur).st_nlink == 0; }
