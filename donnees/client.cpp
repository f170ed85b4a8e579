// client WWWROOT COPIE SOURCE: copies the files of the browser client beside the program, and writes into a source file
// their sizes and digests. A declared name may be that of a folder, whose files are joined in the order of their names.
#include <fmt/format.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <set>
#include <sstream>
#include <stdexcept>

#include "plateforme/chiffres.h"
#include "plateforme/fichiers/fichiers.h"
#include "plateforme/textes.h"
#include "web/pages/fichiers_espaces.h"

namespace fs = std::filesystem;

namespace {

void Copier(const fs::path& copie, const Octets& contenu) {
  if (TryLireFichier(copie) == contenu) return;
  fs::create_directories(copie.parent_path());
  RemplacerFichier(copie, contenu);
}

// Without indentation and comments, which phones would have to load. The lines keep their numbers.
Octets Alleger(const Octets& source) {
  std::istringstream lignes(source);
  Octets contenu;
  for (std::string ligne; std::getline(lignes, ligne); contenu += '\n') {
    ligne.erase(0, ligne.find_first_not_of(' '));
    const std::size_t remarque = ligne.find(" // ");
    const bool estUnTexte = ligne.find_first_of("\"'`*", remarque) != std::string::npos;  // which ends there
    if (remarque != std::string::npos && !estUnTexte) ligne.resize(remarque);
    const bool estCommentaire =
        ligne.starts_with("//") || (ligne.starts_with("/*") && ligne.find("*/") + 2 == ligne.size());
    if (!estCommentaire) contenu += ligne;
  }
  return contenu;
}

Octets LireFichierOuDossier(const fs::path& chemin) {
  if (!fs::is_directory(chemin)) return LireFichier(chemin);
  Octets contenu;
  for (const fs::path& partie : std::set<fs::path>(fs::directory_iterator(chemin), {})) contenu += LireFichier(partie);
  return contenu;
}

Octets LirePourNavigateur(const fs::path& chemin) {
  const Octets contenu = LireFichierOuDossier(chemin);
  return chemin.extension() == ".js" || chemin.extension() == ".css" ? Alleger(contenu) : contenu;
}

bool EstDeclare(const fs::path& nom) {
  return std::ranges::count(kFichiersEspaces, nom.string(), &TypeFichierEspaces::NomFichier) != 0;
}

void RefuserFichiersNonDeclares(const fs::path& wwwroot) {
  for (const auto& fichier : fs::recursive_directory_iterator(wwwroot)) {
    const fs::path nom = fs::relative(fichier.path(), wwwroot);
    if (fichier.is_regular_file() && !EstDeclare(nom) && !EstDeclare(nom.parent_path())) {
      throw std::runtime_error(nom.string() + " is not declared in src/web/pages/fichiers_espaces.h");
    }
  }
}

}  // namespace

int main(int nombre, char** arguments) try {
  if (nombre != 4) throw std::runtime_error("usage: client WWWROOT COPIE SOURCE");
  const fs::path wwwroot = arguments[1];
  const auto debut = fs::file_time_type::clock::now();
  RefuserFichiersNonDeclares(wwwroot);
  std::string source =
      "#include \"web/pages/fichiers_espaces.h\"\n\n"
      "const std::array<TypeEmpreinteFichier, kFichiersEspaces.size()> kEmpreintesFichiersEspaces = {{\n";
  for (const TypeFichierEspaces& fichier : kFichiersEspaces) {
    const Octets contenu = LirePourNavigateur(wwwroot / fichier.NomFichier);
    Copier(arguments[2] / fs::path(fichier.NomFichier), contenu);
    source += fmt::format("    {{{}, \"{}\"}},\n", contenu.size(), MinusculesAscii(Md5().Ajouter(contenu).EnHexa()));
  }
  RemplacerFichier(arguments[3], source + "}};\n");
  fs::last_write_time(arguments[3], debut);  // a page saved since then is newer, and the next build takes it
} catch (const std::exception& erreur) {
  std::fprintf(stderr, "client: %s\n", erreur.what());
  return 1;
}
