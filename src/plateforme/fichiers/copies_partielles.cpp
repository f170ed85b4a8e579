#include "plateforme/fichiers/copies_partielles.h"

#include "plateforme/aleatoire.h"
#include "plateforme/fichiers/fichiers.h"
#include "plateforme/textes.h"

namespace fs = std::filesystem;

namespace {

constexpr std::string_view kAlphabetDesCopies = "abcdefghijklmnopqrstuvwxyz0123456789";
constexpr std::size_t kTailleAlea = 8;

// Short enough beside the longest name.
std::string DebutDeCopie(const fs::path& fichier) {
  return '.' + std::string(CouperUtf16(fichier.filename().native(), 64)) + '.';
}

}  // namespace

fs::path NomDeCopiePartielle(const fs::path& fichier) {
  return fichier.parent_path() / (DebutDeCopie(fichier) + TexteAleatoire(kAlphabetDesCopies, kTailleAlea));
}

bool EstCopiePartielle(const fs::path& fichier) {
  const std::string nom = fichier.filename();
  const std::size_t point = nom.rfind('.');
  return nom.starts_with('.') && point > 0 && nom.size() - point == kTailleAlea + 1 &&
         nom.find_first_not_of(kAlphabetDesCopies, point + 1) == nom.npos;
}

void EffacerCopiesPartielles(const fs::path& fichier) {
  const fs::path cible = fs::absolute(CibleDuLien(fichier));
  const std::string debut = DebutDeCopie(cible);
  std::error_code erreur, resteLa;
  for (fs::directory_iterator i(cible.parent_path(), erreur), fin; i != fin; i.increment(erreur)) {
    const fs::path& copie = i->path();
    if (EstCopiePartielle(copie) && copie.filename().native().starts_with(debut)) fs::remove(copie, resteLa);
  }
}
