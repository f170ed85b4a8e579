/*
 * Checks the arrays of cardinals and the hash table, including the exact bytes in which an index
 * array is stored. One array type is used in two ways: as a sorted set, where adding and merging
 * rely on ascending order, and as a positional array, where values stay where they are put.
 * Positions count from 1 in both array types, so 0 is the first invalid one. The hash table test
 * fixes the order in which objects come out.
 */
#include "types/collections/tableau_indices.h"

#include <gtest/gtest.h>

#include "types/collections/table_hachage.h"
#include "types/collections/tableau_cardinaux.h"

using namespace std::string_literals;

namespace {

using Indices = TCardinalDynArray;

TEST(TableauIndices, StoredBytes) {
  // The class must be declared before reading, since the stored object is identified by its name.
  TSingletonMetaInfo::Declarer<TTableauIndices>();
  const TTableauIndices tableau({7, 0x01020304});
  TBinaryFormatter formatter;
  formatter.SerialiserObjet(&tableau, FormatSerialisation::Complet);
  // The name comes first, with its length 15 in four bytes, then the count 2 and the numbers, each
  // low byte first: 0x01020304 is stored as 4, 3, 2, 1. The s suffix is essential, because a plain
  // literal would end at the first zero byte.
  EXPECT_EQ(formatter.Contenu(), "\xF\0\0\0TTABLEAUINDICES\2\0\0\0\7\0\0\0\4\3\2\1"s);

  Lecteur lecteur(formatter.Contenu());
  const auto relu = std::dynamic_pointer_cast<TTableauIndices>(lecteur.DeserialiserObjet(FormatSerialisation::Complet));
  ASSERT_TRUE(relu);
  EXPECT_EQ(relu->ToArray(), tableau.ToArray());

  // The count announces three numbers but two follow. DeserialiserTout starts at the count,
  // without the class name.
  const Octets trop = "\3\0\0\0\7\0\0\0\4\3\2\1"s;
  Lecteur court(trop);
  EXPECT_THROW(TTableauIndices().DeserialiserTout(court, FormatSerialisation::Complet), EReadError);
}

// AjouterUnIndice refuses a number already there, while AjouterUnIndiceAvecDoublon lets 5 appear
// twice. The absent 4 gets rank 3, the place of the first greater number. SupprimerUnIndice
// removes a single copy, which is why 5 is still found in the intersection.
TEST(TableauIndices, SortedNumbers) {
  TTableauIndices tableau;
  EXPECT_TRUE(tableau.AjouterUnIndice(5));
  EXPECT_TRUE(tableau.AjouterUnIndice(3));
  EXPECT_FALSE(tableau.AjouterUnIndice(5));
  EXPECT_TRUE(tableau.AjouterUnIndice(1));
  tableau.AjouterUnIndiceAvecDoublon(5);
  EXPECT_EQ(tableau.ToArray(), (Indices{1, 3, 5, 5}));
  EXPECT_EQ(tableau.RangIndice(4), 3);
  EXPECT_TRUE(tableau.SupprimerUnIndice(5));
  EXPECT_FALSE(tableau.SupprimerUnIndice(2));
  EXPECT_EQ(tableau.Intersection(TTableauIndices({3, 4, 5})).ToArray(), (Indices{3, 5}));
  EXPECT_TRUE(tableau.AUnIndiceEnCommun(TTableauIndices({0, 5})));
  EXPECT_FALSE(tableau.EstInclusDans(TTableauIndices({1, 3})));
  EXPECT_TRUE(TTableauIndices().EstInclusDans(tableau));
  // The array is its own argument here, so the subtraction must cope with its source shrinking.
  tableau.Sub(tableau);
  EXPECT_EQ(tableau.NombreElements(), 0);
}

// Up to the last number of the receiving array, the merge drops repeats; what lies beyond is
// copied unchanged. In the first case both 9s follow 6 and are kept, whereas {4} with {2, 2, 4, 4}
// gives {2, 4}. An empty receiver has no last number, so it takes both 2s.
TEST(TableauIndices, MergeRepeatsOnlyAfterTheLastNumber) {
  struct Cas {
    Indices ici, la, reunis;
  };
  for (const auto& [ici, la, reunis] : std::vector<Cas>{{{1, 4, 6}, {2, 4, 9, 9}, {1, 2, 4, 6, 9, 9}},
                                                        {{4}, {2, 2, 4, 4}, {2, 4}},
                                                        {{}, {2, 2}, {2, 2}},
                                                        {{1, 2}, {}, {1, 2}}}) {
    TTableauIndices tableau(ici);
    tableau.Add(TTableauIndices(la));
    EXPECT_EQ(tableau.ToArray(), reunis);
  }
}

TEST(TableauIndices, PositionsCountFromOne) {
  TTableauIndices tableau;
  EXPECT_FALSE(tableau.AjouterEnIemePosition(7, 0));
  // Writing past the end fills the gap with zeros: position 4 of an empty array yields three of
  // them before the 7.
  EXPECT_TRUE(tableau.AjouterEnIemePosition(7, 4));
  EXPECT_EQ(tableau.ToArray(), (Indices{0, 0, 0, 7}));
  EXPECT_EQ(tableau.GetIndice(4), 7u);
  for (const Integer position : {-1, 0, 5}) EXPECT_THROW(tableau.GetIndice(position), ERangeError) << position;
  tableau.SupprimerIemeElement(1);
  tableau.AddNonTries(TTableauIndices({7, 3}));
  // The array is {0, 0, 7, 7, 3} at this point. The first copy of each number is kept in place,
  // without sorting.
  tableau.SupprimerDoublons();
  EXPECT_EQ(tableau.ToArray(), (Indices{0, 7, 3}));
  // Sums are made position by position and wrap at 32 bits: 7 + 0xFFFFFFFF gives 6. The next call,
  // with an array of another length, changes nothing; otherwise the first number would become 2.
  tableau.Sommer(TTableauIndices({1, 0xFFFFFFFF, 1}));
  tableau.Sommer(TTableauIndices({1}));
  EXPECT_EQ(tableau.ToArray(), (Indices{1, 6, 4}));
}

TEST(TableauCardinaux, TellsTheWrongPosition) {
  TTableauCardinaux tableau;
  for (const Cardinal item : {4, 2, 3}) tableau.Add(item);
  // Insert and Move take the position first. Inserting at 4, one past the three items, appends the
  // 1, and Move then brings it to the front.
  tableau.Insert(4, 1);
  tableau.Move(4, 1);
  EXPECT_EQ(tableau.First(), 1u);
  // The comparison sorts in descending order through the sign of the difference: 2 - 4 wraps to
  // 0xFFFFFFFE, read as -2. This holds while the values are less than 2^31 apart.
  tableau.Sort([](Cardinal a, Cardinal b) { return static_cast<Integer>(b - a); });
  EXPECT_EQ(tableau.IndexOf(3), 2);
  EXPECT_EQ(tableau.Remove(3), 2);
  EXPECT_EQ(tableau.Remove(3), -1);
  EXPECT_EQ(tableau.Last(), 1u);
  try {
    tableau.Delete(0);
    FAIL();
  } catch (const ETableauCardinauxError& erreur) {
    EXPECT_STREQ(erreur.what(), "Indice de liste hors limites (0)");
  }
  EXPECT_THROW(tableau.SetCount(-1), ETableauCardinauxError);
  // Three items are left, so 4 is the highest position open to insertion.
  EXPECT_THROW(tableau.Insert(5, 1), ETableauCardinauxError);
  tableau.SetCount(0);
  EXPECT_THROW(tableau.Last(), ETableauCardinauxError);
}

// Minimal element for the table, which asks it for the text to hash and for a comparison with a
// searched key.
struct Publie {
  std::string cle;
  std::string GetValeurHachage() const { return cle; }
  bool MemeValeurHachage(std::string_view valeur) const { return cle == valeur; }
};

// The order fits a sum of character codes modulo the 10 buckets: "ba" and "ab" both give 195 and
// share bucket 5 in insertion order, then "a" falls in 7 and "b" in 8. Removing "ab" must leave
// its neighbour in that bucket.
TEST(TableHachage, KeepsTheOrderOfItsBuckets) {
  TTableHachage<Publie> table(10);
  for (const char* cle : {"ba", "b", "ab", "a"}) EXPECT_TRUE(table.Ajouter(std::make_shared<Publie>(cle)));
  EXPECT_FALSE(table.Ajouter(std::make_shared<Publie>("ab")));
  std::string cles;
  for (const auto& objet : table.Objets()) cles += objet->cle + " ";
  EXPECT_EQ(cles, "ba ab a b ");
  EXPECT_EQ(table.Chercher("ab")->cle, "ab");
  EXPECT_TRUE(table.Enlever("ab"));
  EXPECT_FALSE(table.Enlever("ab"));
  EXPECT_FALSE(table.Chercher("ab"));
  EXPECT_EQ(table.GetNombreElements(), 3u);
}

}  // namespace
