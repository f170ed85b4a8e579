/*
 * Checks nested transactions on a list, and order and uniqueness in a set.
 */
#include "moteur/tables/collections_transactionnelles.h"

#include <gmock/gmock.h>

#include "types/erreurs.h"

namespace {

using testing::ElementsAre;

TEST(CollectionsTransactionnelles, ARollbackTakesBackWhatInnerLevelsCommitted) {
  TListe_Transactionnelle liste;
  liste.Assign({1, 2, 3});
  liste.InitTrans();
  // 1, 2, 3 becomes 2, 3, 1; Set then returns the 2 it replaces.
  liste.MovePos(0, 2);
  EXPECT_EQ(liste.Set(0, 9), 2u);
  // The first pass rolls back, so the second finds 9, 3, 1 again; its committed 7 still falls with
  // the outer Rollback.
  for (const bool valider : {false, true}) {
    EXPECT_THAT(liste.Items(), ElementsAre(9, 3, 1));
    liste.InitTrans();
    liste.Clear();
    liste.Append(7);
    valider ? liste.Commit() : liste.Rollback();
  }
  EXPECT_THAT(liste.Items(), ElementsAre(7));
  liste.Rollback();
  EXPECT_THAT(liste.Items(), ElementsAre(1, 2, 3));
}

TEST(CollectionsTransactionnelles, ASetStaysSortedWithoutRepeats) {
  TEnsemble_Transactionnel ensemble;
  ensemble.AssignSorted({1, 2, 2, 5});
  EXPECT_THROW(ensemble.AssignSorted({3, 1}), ERangeError);
  EXPECT_FALSE(ensemble.Add(2) || ensemble.Remove(4));
  EXPECT_TRUE(ensemble.Add(3) && ensemble.Remove(1));
  EXPECT_THAT(ensemble.Items(), ElementsAre(2, 3, 5));
}

}  // namespace
