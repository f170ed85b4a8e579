// client WWWROOT COPIE SOURCE: copies the files of the browser client beside the program, and writes into a source file
// their sizes and digests.
#include <fmt/format.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <filesystem>
#include <stdexcept>

#include "plateforme/chiffres.h"
#include "plateforme/fichiers/fichiers.h"
#include "plateforme/textes.h"
#include "web/pages/fichiers_espaces.h"

namespace fs = std::filesystem;

namespace {

// Browsers keep scripts and styles for two years from the date of the file, under names that do not change. Older files
// are asked for each time, and sent only when their date is later than the browser's.
constexpr std::chrono::days kAge{731};

void Copier(const fs::path& copie, const Octets& contenu) {
  if (TryLireFichier(copie) == contenu) return;
  fs::create_directories(copie.parent_path());
  RemplacerFichier(copie, contenu);
  fs::last_write_time(copie, fs::file_time_type::clock::now() - kAge);
}

void RefuserFichiersNonDeclares(const fs::path& wwwroot) {
  for (const auto& fichier : fs::recursive_directory_iterator(wwwroot)) {
    const std::string nom = fs::relative(fichier.path(), wwwroot);
    if (fichier.is_regular_file() && !std::ranges::count(kFichiersEspaces, nom, &TypeFichierEspaces::NomFichier)) {
      throw std::runtime_error(nom + " is not declared in src/web/pages/fichiers_espaces.h");
    }
  }
}

}  // namespace

int main(int nombre, char** arguments) try {
  if (nombre != 4) throw std::runtime_error("usage: client WWWROOT COPIE SOURCE");
  const fs::path wwwroot = arguments[1];
  RefuserFichiersNonDeclares(wwwroot);
  std::string source =
      "#include \"web/pages/fichiers_espaces.h\"\n\n"
      "const std::array<TypeEmpreinteFichier, kFichiersEspaces.size()> kEmpreintesFichiersEspaces = {{\n";
  for (const TypeFichierEspaces& fichier : kFichiersEspaces) {
    const Octets contenu = LireFichier(wwwroot / fichier.NomFichier);
    Copier(arguments[2] / fs::path(fichier.NomFichier), contenu);
    source += fmt::format("    {{{}, \"{}\"}},\n", contenu.size(), MinusculesAscii(Md5().Ajouter(contenu).EnHexa()));
  }
  RemplacerFichier(arguments[3], source + "}};\n");
} catch (const std::exception& erreur) {
  std::fprintf(stderr, "client: %s\n", erreur.what());
  return 1;
}
