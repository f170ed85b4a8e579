/*
 * Checks the cursor of a table, which is a current article used as a window: moves and searches
 * fill it, and its content can be edited, then written back, created or deleted. The tests also
 * cover its behaviour in a transaction and walks during which the table changes. Each test starts
 * from the same four sites, whose numbers follow creation and not names, so that the two orders
 * cannot be confused.
 */
#include "moteur/tables/courant.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "moteur/index/recherche.h"
#include "tests/moteur/tables.h"

namespace {

using testing::ElementsAre;

// Articles 1 to 4; by name: B (2), D (3), F (1), H (4).
struct Curseur : testing::Test {
  TXiSite sites;
  const TIndexXi& parNom = sites.FIndexParNom;

  Curseur() {
    for (const char* nom : {"F", "B", "D", "H"}) sites.Creer([&](auto& r) { r.Nom = nom; });
  }
  std::string Courant() { return sites.ArticleCourant().Nom; }
};

TEST_F(Curseur, MovesAlongAnOrder) {
  EXPECT_TRUE(sites.AccederAuPremier(parNom));
  EXPECT_EQ(Courant(), "B");
  // Stepping off the first article empties the window.
  EXPECT_FALSE(sites.Reculer(parNom));
  EXPECT_EQ(sites.XiResultat(), TXi::kAucunArticle);
  EXPECT_EQ(Courant(), "");
  EXPECT_TRUE(sites.Reculer(parNom));  // from nowhere to the last one
  EXPECT_EQ(Courant(), "H");
  EXPECT_FALSE(sites.Avancer(parNom));
  EXPECT_TRUE(sites.AccederParNumero(3));
  EXPECT_TRUE(sites.Avancer(parNom));
  EXPECT_EQ(Courant(), "F");
  // F was created first, so its rank by creation is 1 although it is third by name.
  EXPECT_EQ(sites.RangArticleCourant(sites.IndexCreation()), 1u);
}

TEST_F(Curseur, FindsTheKeyOfTheWindowOrTheNextOne) {
  struct Cas {
    const char* cle;
    Integer resultat;
    const char* trouve;
  };
  for (const auto& [cle, resultat, trouve] : {Cas{"D", TXi::kCleExacte, "D"},
                                              {"d", TXi::kCleExacte, "D"},
                                              {"C", TXi::kAutreCle, "D"},
                                              {"Z", TXi::kAucunArticle, ""}}) {
    // The window itself holds the key. "C" has no match and stops on the next name, D; nothing
    // follows "Z".
    sites.ArticleCourant().Nom = cle;
    sites.ChercherCourant(parNom);
    EXPECT_EQ(sites.XiResultat(), resultat) << cle;
    EXPECT_EQ(Courant(), trouve) << cle;
  }
}

TEST_F(Curseur, FollowsTheChangesOfItsArticle) {
  sites.AccederParNumero(2);
  sites.ArticleCourant().Nom = "Bis";
  EXPECT_TRUE(sites.NonModifie());  // nobody asked for the check
  sites.SetControles({.verifXiModifie = true});
  EXPECT_FALSE(sites.NonModifie());
  EXPECT_TRUE(sites.ModifierArticleCourant());
  EXPECT_TRUE(sites.NonModifie());
  EXPECT_EQ(sites.Get(2).Nom, "Bis");

  sites.InitTransaction();
  sites.SauverCourant();
  sites.DetruireArticleCourant();
  EXPECT_EQ(Courant(), "");
  sites.ArticleCourant() = {.Ident = 9, .Nom = "Neuf"};
  // The number 2, just freed, is given again.
  EXPECT_EQ(sites.CreerArticleCourant(), 2u);
  sites.AnnulerTransaction();
  EXPECT_EQ(Courant(), "Bis");  // the same number, its content of before
  EXPECT_TRUE(sites.RestaurerCourant());
  // One save allows one restore.
  EXPECT_FALSE(sites.RestaurerCourant());
}

TEST_F(Curseur, VisitsWhatAConditionKeeps) {
  sites.AccederParNumero(4);
  std::vector<std::string> visites;
  const auto noter = [&] {
    visites.push_back(Courant());
    // Deletes F, still ahead, during the visit of B: the walk must go on without it. The condition
    // drops D, so H comes next.
    if (visites.size() == 1) sites.DetruireArticle(1);
    return false;
  };
  EXPECT_FALSE(sites.ParcourirCourant(parNom, noter, true, [&] { return Courant() != "D"; }));
  EXPECT_THAT(visites, ElementsAre("B", "H"));
  EXPECT_EQ(Courant(), "H");
  EXPECT_TRUE(sites.ParcourirCourant(
      parNom, [&] { return Courant() == "D"; }, false));
  EXPECT_EQ(Courant(), "D");
}

TEST_F(Curseur, AWalkSurvivesChangesOfTheTable) {
  const auto suivants = [&](const std::function<void()>& changement) {
    // No site is named "C", so the walk starts at D. A site "A" added behind it changes nothing;
    // when D itself is removed by DetruireCS, the walk ends there.
    TypeXiSearch recherche(sites.FIndexParNom);
    const TypeSite cle{.Nom = "C"};
    recherche.InitSearch(&cle);
    std::vector<std::string> vus;
    while (recherche.MoveNext()) {
      vus.push_back(sites.Get(recherche.Numero()).Nom);
      if (vus.size() == 1) changement();
    }
    return vus;
  };
  EXPECT_THAT(suivants([] {}), ElementsAre("D", "F", "H"));
  EXPECT_THAT(suivants([&] { sites.Creer([&](auto& r) { r.Nom = "A"; }); }), ElementsAre("D", "F", "H"));
  EXPECT_THAT(suivants([&] { sites.DetruireCS(3); }), ElementsAre("D"));
}

}  // namespace
