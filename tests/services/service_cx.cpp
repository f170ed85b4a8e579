/*
 * Tests how c.Tableau applies a function to a list of articles and what remains when one of them
 * fails. The option decides whether the loop goes on or stops at the first error. The helper peint
 * changes a site before it refuses, so the colours read by peints show which changes were undone.
 */
#include "services/service_cx.h"

#include "services/interfaces/planning/site.h"
#include "tests/services/banc.h"

namespace {

using enum TypeOptionOperationTableau;

struct OperationEnTableau : BancEcole {
  Cardinal site(const std::string& nom) {
    return base.Site.Creer([&](TypeSite& site) { site.Nom = nom; });
  }
  // Paints each site, and is then refused for the second.
  IResultat peint(TypeOptionOperationTableau option) {
    return c.Tableau(base.Site, sites, option, [&](Cardinal site) {
      // Written before the refusal: if B were found painted afterwards, its change would not have
      // been taken back.
      service<IServiceSite>().ModifierCouleur(site, 1);
      if (site == sites[1]) Refuser<TResultatBaseDroitsInsuffisants>();
    });
  }
  std::vector<bool> peints() const {
    std::vector<bool> peints;
    for (const Cardinal site : sites) peints.push_back(base.Site.GetColCouleur(site) == 1);
    return peints;
  }

  TServiceCX c{ProxiesDe(base), net, utilisateur};
  TCardinalDynArray sites = {site("A"), site("B"), site("C")};
};

TEST_F(OperationEnTableau, AFailedElementAloneIsTakenBack) {
  const auto total = std::dynamic_pointer_cast<TResultatOperationTableau>(peint(OOT_ContinuerSiErreur));
  ASSERT_NE(total, nullptr);
  EXPECT_THAT(peints(), testing::ElementsAre(true, false, true));
  // Refused for want of rights, B counts as a cancellation; A and C are the two successes.
  EXPECT_EQ(total->GetNombreSucces(), 2);
  EXPECT_EQ(total->GetAnnulations().NombreElements(), 1);
  EXPECT_EQ(TexteComplet(total), "Erreur(s) lors de la modification d'un tableau d'articles\n  Droits insuffisants");
}

TEST_F(OperationEnTableau, TheFirstErrorCanEndItAndTheCallerTakesTheRestBack) {
  EXPECT_NE(refus([&] { return c.Transaction([&] { return peint(kAnnulerSiErreur); }); }), "");
  // Without a surrounding transaction A stays painted. B is undone and C is never reached.
  EXPECT_THROW(peint(kAnnulerSiErreur), EResultat);
  EXPECT_THAT(peints(), testing::ElementsAre(true, false, false));
}

TEST_F(OperationEnTableau, ANumberThatWentToANewArticleIsNotItsElement) {
  const IResultat total = c.Tableau(base.Site, {sites[0], sites[1]}, OOT_ContinuerSiErreur, [&](Cardinal numero) {
    ASSERT_EQ(numero, sites[0]);
    // While the first site is handled, the second is destroyed and its number goes to D. The
    // number exists again, but Tableau must report the element as missing instead of calling the
    // function on D.
    base.Site.DetruireCS(sites[1]);
    ASSERT_EQ(site("D"), sites[1]);
  });
  EXPECT_THAT(TexteComplet(total), testing::HasSubstr("inexistant"));
}

}  // namespace
