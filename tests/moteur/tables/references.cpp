/*
 * Exercises the references that tables of records hold to one another by number: which ones are
 * refused, what they protect from deletion, and how the search for referring records keeps up with
 * changes. A small linked base is built anew for each test, and Refus turns a refusal into text to
 * compare. Creer, ModifierCS and DetruireCS check references, while CreerArticle and
 * DetruireArticle let dangling ones through, which the tests use to reach states that the checks
 * forbid.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "tests/moteur/tables.h"

namespace {

using testing::ElementsAre;

struct References : testing::Test {
  Tables base;

  // Numbers follow creation: Nord is 1, Sud 2, Est 3. The journey joins sites 1 and 2 and the
  // course stands at site 3, so each site starts with one reference.
  References() {
    for (const char* nom : {"Nord", "Sud", "Est"}) base.sites.Creer([&](auto& r) { r.Nom = nom; });
    base.trajets.Creer([&](auto& r) { r = {0, 1, 2, 10}; });
    base.cours.Creer([&](auto& r) { r.NumeroSite = 3; });
    base.groupes.Creer([&](auto& r) { r.Nom = "Scolarité"; });
    base.utilisateurs.Creer([&](auto& r) { r.Nom = "admin"; });
  }
  // An empty answer means that nothing was thrown. Only std::runtime_error is caught; another
  // exception escapes and fails the test.
  template <typename Action>
  std::string Refus(Action action) {
    try {
      action();
    } catch (const std::runtime_error& erreur) {
      return erreur.what();
    }
    return "";
  }
};

TEST_F(References, ARecordMayOnlyNameWhatExists) {
  // Site 1 exists and 9 does not, so the second field alone is named.
  EXPECT_EQ(Refus([&] { base.trajets.Creer([&](auto& r) {
                          r = {0, 1, 9, 0};
                        }); }),
            "Erreur de référencement : TXiTrajetSite : NumeroSiteB -> TXiSite");
  // Without null_ok, 0 counts as a missing site too, and one message lists both fields.
  EXPECT_EQ(Refus([&] { base.trajets.Creer([&](auto& r) {
                          r = {0, 0, 9, 0};
                        }); }),
            "Erreur de référencement : TXiTrajetSite : NumeroSiteA -> TXiSite, TXiTrajetSite : NumeroSiteB -> TXiSite");
  EXPECT_EQ(Refus([&] { base.cours.Creer([&](auto& r) { r.NumeroSite = 9; }); }),
            "Erreur de référencement : TXiCours : (null_ok) NumeroSite -> TXiSite");
  EXPECT_EQ(Refus([&] { base.cours.Creer([&](auto& r) { r.NumeroSite = 0; }); }), "");
  // The holder is looked for in the table of its kind.
  EXPECT_EQ(Refus([&] { base.protections.Creer([&](auto& r) { r = {0, 1, {TypeGenreAdministre::User, 1}}; }); }), "");
  EXPECT_EQ(Refus([&] { base.protections.Creer([&](auto& r) {
                          r = {0, 1, {TypeGenreAdministre::User, 2}};
                        }); }),
            "Erreur de référencement : TXiProtectionCours : Administre.NumeroAdministre -> "
            "Table du genre Administre.Genre");
}

TEST_F(References, AModificationChecksWhatItChanges) {
  base.sites.DetruireArticle(2);  // as a command of the main server may do
  TypeTrajetSite trajet = base.trajets.Get(1);
  // NumeroSiteB still names the deleted site 2, but it does not change here and so is not checked
  // again.
  trajet.DureeTrajet = 20;
  EXPECT_EQ(Refus([&] { base.trajets.ModifierCS(1, trajet); }), "");
  trajet.NumeroSiteA = 2;
  EXPECT_EQ(Refus([&] { base.trajets.ModifierCS(1, trajet); }),
            "Erreur de référencement : TXiTrajetSite : NumeroSiteA -> TXiSite");
  trajet = base.trajets.Get(1);
  trajet.Ident = 9;
  EXPECT_EQ(Refus([&] { base.trajets.ModifierCS(1, trajet); }), "Tentative de modification d'un champ protégé (ident)");
  // The missing record is reported ahead of the altered Ident, which is still 9.
  EXPECT_EQ(Refus([&] { base.trajets.ModifierCS(7, trajet); }), "TXiTrajetSite Article inexistant");
  // Apart from its case, this is the name of site 3.
  EXPECT_EQ(Refus([&] { base.sites.ModifierCS(1, {.Ident = 1, .Nom = "EST"}); }),
            "Erreur : modification de l'article impossible");
}

TEST_F(References, WhatIsReferredToStays) {
  EXPECT_EQ(Refus([&] { base.sites.DetruireCS(2); }), "Tentative de suppression d'un article référencé");
  base.sites.SetControles({.debug = true});
  EXPECT_EQ(Refus([&] { base.sites.DetruireCS(2); }),
            "Tentative de suppression d'un article référencé : TXiTrajetSite : NumeroSiteB -> TXiSite[1]");
  EXPECT_THAT(base.sites.NumerosReferencantsPourArticle(3, base.cours), ElementsAre(1));
  EXPECT_FALSE(base.sites.ArticleEstReferencePar(3, base.trajets));

  TypeCours cours = base.cours.Get(1);
  // A reference from a record to itself does not hold it back from deletion.
  cours.NumeroCoursCopie = 1;  // itself
  base.cours.ModifierCS(1, cours);
  EXPECT_EQ(Refus([&] { base.cours.DetruireCS(1); }), "");
  // Course 1 was the last to name site 3, so the site may now go too.
  EXPECT_EQ(Refus([&] { base.sites.DetruireCS(3); }), "");
}

TEST_F(References, ATableMayBeMissing) {
  TXiTrajetSite seule;
  // With no table of sites, the two site references stay unresolved, and the creation below
  // accepts sites 4 and 5 unchecked.
  EXPECT_THAT(RelierTables({&seule}), testing::SizeIs(2));
  EXPECT_EQ(seule.Creer([&](auto& r) { r = {0, 4, 5, 0}; }), 1u);
}

// As many as a byte counts, and values that are counted together.
TEST_F(References, ASearchThatIsSparedHidesNothing) {
  const auto versLeSud = [&] { return base.trajets.FIndexParSiteBEtSiteA.Compter(2u); };
  for (Cardinal depart = 2; depart <= 300; ++depart) {
    ASSERT_EQ(versLeSud(), depart - 1);
    base.trajets.CreerArticle({depart, depart, 2, 0});
  }
  // Opened after the 300 journeys exist, so the rollback must bring back all of them.
  base.trajets.InitTransaction();
  for (Cardinal trajet = 300; trajet >= 1; --trajet) {
    ASSERT_TRUE(base.sites.ArticleEstReference(2));
    base.trajets.DetruireArticle(trajet);
    ASSERT_EQ(versLeSud(), trajet - 1);
  }
  EXPECT_FALSE(base.sites.ArticleEstReference(1) || base.sites.ArticleEstReference(2));
  // 0xFFF00001 and 1 share their low 20 bits: the search must find the first without taking site 1
  // for referenced.
  const Cardinal loin = base.trajets.CreerArticle({301, 0xFFF00001, 3, 0});
  EXPECT_THAT(base.trajets.NumerosArticlesDeSiteANumero(0xFFF00001), ElementsAre(loin));
  EXPECT_FALSE(base.sites.ArticleEstReference(1));
  base.trajets.ModifierArticle(loin, {301, 1, 3, 0});
  EXPECT_TRUE(base.sites.ArticleEstReference(1));
  // The rollback undoes the emptying, the change and the deletions together.
  base.trajets.Vider();
  base.trajets.AnnulerTransaction();
  EXPECT_THAT(base.trajets.NumerosArticlesDeSiteANumero(1), ElementsAre(1));
  EXPECT_EQ(versLeSud(), 300u);
}

TEST_F(References, AWrongDeclarationIsToldAtOnce) {
  struct Faux {
    Cardinal Ident = 0, NonDeclare = 0;
  };
  using Table = TXiClientServeur<Faux>;
  const auto declaree = [] { return Declare<Faux>("TXiFaux").champ("Ident", &Faux::Ident); };
  EXPECT_EQ(Refus([&] {
              Table table(declaree());
              IndexMultiple<&Faux::NonDeclare> index(table);
            }),
            "Erreur lors de la création de l'index : Champ de TXiFaux inexistant ou infos RTTI non renseignées ! : ");
  // std::invalid_argument is a logic_error, which Refus would not catch.
  EXPECT_THROW(Table(declaree().avant({7, 0, 0}, {"Nom"})), std::invalid_argument);
}

}  // namespace
