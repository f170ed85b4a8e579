/*
 * Looks in the sources for a use of each option that the two headers declare, and fails if there
 * is none and the declaration doesn't say SansEffetIci. It works on plain text, with paths
 * relative to the current folder, so it has to run from the root of the sources.
 */
#include "application/reglages/options_application.h"

#include <gtest/gtest.h>

#include "plateforme/fichiers/fichiers.h"

namespace {

namespace fs = std::filesystem;

// Whoever sets an option that nobody reads looks for its effect in vain, unless its description says so.
TEST(OptionsApplication, AreReadOrSaidToHaveNoEffect) {
  const fs::path declarations[] = {"src/fondation/options/options_librairies.h",
                                   "src/application/reglages/options_application.h"};
  std::string sources;
  for (const fs::directory_entry& fichier : fs::recursive_directory_iterator("src")) {
    if (fichier.is_regular_file() && std::ranges::count(declarations, fichier.path()) == 0) {
      sources += LireFichier(fichier.path());
    }
  }
  int lues = 0;
  for (const fs::path& fichier : declarations) {
    const std::string texte = LireFichier(fichier);
    for (std::size_t ici = 0; (ici = texte.find("*this, \"", ici)) != std::string::npos; ++ici) {
      // In 'Type Nom{*this, "nom"};' the name lies between the last space before the brace and the
      // brace, so ".Nom" is looked for.
      const std::size_t accolade = texte.rfind('{', ici), debut = texte.find_last_of(" \n", accolade) + 1;
      const std::string declaration = texte.substr(debut, texte.find(';', ici) - debut);
      if (declaration.find("SansEffetIci") != std::string::npos) continue;
      EXPECT_NE(sources.find("." + texte.substr(debut, accolade - debut)), std::string::npos) << declaration;
      ++lues;
    }
  }
  // If the declarations were written differently, the loop would find nothing and pass without a
  // check.
  EXPECT_GT(lues, 5);
}

}  // namespace
