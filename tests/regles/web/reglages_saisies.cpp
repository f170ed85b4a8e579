#include "regles/web/reglages_saisies.h"

#include "tests/regles/ecole.h"

namespace {

TEST_F(Ecole, UnavailabilitiesCloseSomeWeeksAheadAndNotBefore) {
  for (auto reglage : ReglagesPublicationParDefaut("Lycée", 9)) {
    if (reglage.Nom == "AvecDelaiMinSaisieIndispos") reglage.Valeur = "true";
    base.PublicationSurInternet.CreerArticle(reglage);
  }
  const ParametresPublication parametres(base.PublicationSurInternet, [](const std::string&) {});
  const auto premiereOuverte = [&](int mois, int jour) {
    return SemainesOuvertesAuxIndisponibilites(base, parametres, EncoderDate({2011, mois, jour})).PremiereSemaine();
  };
  EXPECT_EQ(premiereOuverte(7, 1), 1u);
  EXPECT_EQ(premiereOuverte(8, 28), 2u);
  EXPECT_EQ(premiereOuverte(9, 5), 4u);
  EXPECT_EQ(premiereOuverte(11, 14), 14u);
}

}  // namespace
