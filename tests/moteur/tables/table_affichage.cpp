/*
 * Checks a table whose indexes and lists of articles follow its changes. The fixture gives it a
 * unique index by Matiere and a partial one over extracted records; both are references owned by
 * the table and are updated by its own calls. Lists copied from an index are then followed through
 * deletion, rollback and the end of the table.
 */
#include "moteur/tables/table_affichage.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace {

using testing::ElementsAre;

struct Absence {
  std::string Matiere;
  Cardinal Duree = 0;
  bool EstExtrait = true;
};

struct TableAffichage : testing::Test {
  Table<Absence> table;
  Table<Absence>::TIndex& parMatiere =
      table.CreerIndex(true, [](const Absence& a, const Absence& b) { return a.Matiere.compare(b.Matiere); });
  // The comparison is ascending, yet the longest Duree comes first. The casts let the difference
  // go below zero.
  Table<Absence>::TIndex& visibles = table.CreerIndexPartiel(
      false, true, [](const Absence& a) { return a.EstExtrait; },
      [](const Absence& a, const Absence& b) { return static_cast<int>(a.Duree) - static_cast<int>(b.Duree); });

  TableAffichage() {
    table.CreerArticle({"Maths", 4});
    table.CreerArticle({"Anglais", 9, false});
    table.CreerArticle({"Sport", 6});
  }
};

TEST_F(TableAffichage, EachIndexHasItsOrderAndItsArticles) {
  EXPECT_THAT(parMatiere.NumerosArticles(), ElementsAre(2, 1, 3));
  EXPECT_THAT(visibles.NumerosArticles(), ElementsAre(3, 1));
  // The unique index refuses a second Sport, and 0 stands for no article.
  EXPECT_EQ(table.CreerArticle({"Sport"}), 0u);

  // Article 2 enters the partial index and 3 leaves it.
  table.ModifierArticle(2, {"Anglais", 9, true});
  table.ModifierArticle(3, {"Sport", 6, false});
  EXPECT_THAT(visibles.NumerosArticles(), ElementsAre(2, 1));
  // Ranks start at 1, so 0 means absent.
  EXPECT_EQ(visibles.RangArticle(3), 0u);
  EXPECT_EQ(visibles.ArticleDuRang(1)->Matiere, "Anglais");
  EXPECT_EQ(visibles.ArticleDuRang(3), nullptr);
  EXPECT_EQ(parMatiere.TrouverNumeroArticle({"Sport"}), 3u);
  // Chimie would stand between Anglais and Maths.
  EXPECT_EQ(parMatiere.RangDuContenu({"Chimie"}), 2u);
  EXPECT_EQ(parMatiere.RangExactDuContenu({"Chimie"}), 0u);
}

TEST_F(TableAffichage, AnIndexCanBeSwitchedOff) {
  parMatiere.SetEnabled(false);
  EXPECT_EQ(parMatiere.Count(), 0u);
  const Cardinal double_ = table.CreerArticle({"Sport"});
  EXPECT_EQ(double_, 4u);
  // The duplicate goes before the unique index returns.
  table.DetruireArticle(double_);
  parMatiere.SetEnabled(true);
  EXPECT_THAT(parMatiere.NumerosArticles(), ElementsAre(2, 1, 3));
}

TEST_F(TableAffichage, AListFollowsDeletionsAndRollbacks) {
  auto liste = parMatiere.CopieListeArticles();
  table.InitTransaction();
  table.DetruireArticle(1);
  liste->Ajouter(3);
  EXPECT_THAT(liste->Numeros(), ElementsAre(2, 3, 3));
  table.AnnulerTransaction();
  // The rollback restores 1 at its place and drops the added 3.
  EXPECT_THAT(liste->Numeros(), ElementsAre(2, 1, 3));
}

TEST(TableAffichageSeule, AListMayOutliveItsTable) {
  auto table = std::make_unique<Table<Absence>>();
  const TListeArticles liste(*table, {1, 2});
  table.reset();
  EXPECT_EQ(liste.Count(), 2u);
}

}  // namespace
