#include "application/reglages/options_application.h"

#include <gtest/gtest.h>

#include <regex>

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
  const std::regex option(R"re(\b(\w+)\{\s*\*this,\s*"[^;]*;)re");
  int lues = 0;
  for (const fs::path& fichier : declarations) {
    const std::string texte = LireFichier(fichier);
    for (std::sregex_iterator trouvee(texte.begin(), texte.end(), option), fin; trouvee != fin; ++trouvee) {
      if (trouvee->str().find("SansEffetIci") != std::string::npos) continue;
      EXPECT_NE(sources.find("." + trouvee->str(1)), std::string::npos) << trouvee->str();
      ++lues;
    }
  }
  EXPECT_GT(lues, 5);
}

}  // namespace
