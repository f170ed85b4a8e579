/*
 * Checks the array list, the sorted set and the helpers for std::list, mostly through small
 * literals whose order and positions can be followed by hand. The list and the set share a
 * collection base and their convention for a failed search, while the std::list helpers count from
 * 1 and answer null. Several tests change one container step by step, so an expected position
 * depends on the removals before it. Copies are taken before a change to prove that the two sides
 * stay independent.
 */
#include "types/collections/liste.h"

#include <gtest/gtest.h>

#include <ranges>

#include "types/collections/ensemble.h"
#include "types/collections/liste_chainee.h"

namespace {

// Loops must also run backwards over a const list, which std::views::reverse requires.
static_assert(std::ranges::bidirectional_range<const ListeCardinal>);

// Taking the base type lets the sets be compared with a vector, which checks their iteration order
// as well as their contents.
template <typename T>
std::vector<T> Parcours(const TCollection<T>& collection) {
  return {collection.begin(), collection.end()};
}

// The loop still sees 1, 2 and 3 although its body empties the list on the first pass. Each pass
// replaces the content, so only the last one, 3 * 10, remains.
TEST(Liste, LoopsWalkASnapshotAndCopiesStayApart) {
  ListeCardinal liste = {1, 2, 3};
  const ListeCardinal copie = liste;
  std::vector<Cardinal> vus;
  for (const Cardinal numero : liste) {
    vus.push_back(numero);
    liste.Clear();
    liste.Add(numero * 10);
  }
  EXPECT_EQ(vus, (std::vector<Cardinal>{1, 2, 3}));
  EXPECT_EQ(liste, ListeCardinal{30});
  EXPECT_EQ(copie, (ListeCardinal{1, 2, 3}));
}

// With five items, valid positions run from -5 to 4, where -1 is the last. A failed search cannot
// return -1, which would name a real item, so it returns -count - 1: -6 here, -5 once one item is
// gone, and -1 for an empty list.
TEST(Liste, PositionsCountFromEitherEnd) {
  ListeInteger liste = {7, 8, 7, 9, 8};
  EXPECT_EQ(liste.GetItem(-1), 8);
  EXPECT_THROW(liste.GetItem(5), ERangeError);
  EXPECT_THROW(liste.GetItem(-6), ERangeError);
  EXPECT_EQ(liste.IndexOf(7, 1), 2);
  EXPECT_EQ(liste.IndexOf(8, -1), 4);
  EXPECT_EQ(liste.IndexOf(7, -1), -6);
  EXPECT_EQ(liste.LastIndexOf(8), 4);
  // A start of -1 leaves out the last item when searching backwards, so the 8 at position 4 is
  // passed over and the one at 1 is found.
  EXPECT_EQ(liste.LastIndexOf(8, -1), 1);
  EXPECT_EQ(liste.LastIndexOf(1), -6);
  EXPECT_EQ(ListeInteger().IndexOf(1), -1);

  EXPECT_EQ(liste.Remove(7, TypeSensRecherche::DepuisLaFin), 2);
  EXPECT_EQ(liste.Remove(5), -5);
  // The value to remove is read from the list being emptied of it. The 8s go and 7, 9 remain;
  // Extract then takes the 9.
  EXPECT_EQ(liste.RemoveAll(liste.GetItem(1)), 2);
  EXPECT_EQ(liste.Extract(-1), 9);
  liste.SetItem(-1, 6);
  // Adding a list to itself must stop at the original length, giving two items from one.
  liste.AddList(liste);
  EXPECT_EQ(liste, (ListeInteger{6, 6}));
}

// The default order agrees with byte order: capitals before small letters, and "é" after ASCII.
// Swapping the arguments of ComparerChaines reverses it.
TEST(Liste, TextsAreSortedAndJoined) {
  ListeString liste = {"é", "b", "B", "a"};
  liste.Sort();
  EXPECT_EQ(liste.JoinWithCommas(), "B, a, b, é");
  liste.Sort([](const std::string& a, const std::string& b) { return ComparerChaines(b, a); });
  EXPECT_EQ(liste.Join(""), "éBba");
  // A separator is written only when the text so far is not empty. The leading empty item thus
  // leaves no trace, while the middle one gives "--" and the last one a closing "-".
  EXPECT_EQ((ListeString{"", "x", "", "y", ""}).Join("-"), "x--y-");
}

// A week appears in as many layers as there are domains containing it. Week 2 is in three of them
// and so fills three layers; weeks 1 and 3 occur once and join the first. The empty domain adds no
// layer.
TEST(Liste, WeeksAreSpreadInLayers) {
  const ListeDomaine couches = RepartirEnCouches(
      {TypeDomaine::Intervalle(1, 2), TypeDomaine::Intervalle(2, 3), TypeDomaine(), TypeDomaine::Semaine(2)});
  EXPECT_EQ(couches, (ListeDomaine{TypeDomaine::Intervalle(1, 3), TypeDomaine::Semaine(2), TypeDomaine::Semaine(2)}));
}

// Add and Remove report whether the set changed. 0xFFFFFFFF must sort last, so cardinals are
// compared unsigned. The missing 2 gives -5, which is -count - 1 for four items and not an encoded
// insertion point.
TEST(Ensemble, KeepsDistinctValuesInOrder) {
  EnsembleCardinal ensemble = {9, 1, 9};
  EXPECT_TRUE(ensemble.Add(5));
  EXPECT_FALSE(ensemble.Add(5));
  EXPECT_TRUE(ensemble.Add(0xFFFFFFFF));
  EXPECT_EQ(Parcours(ensemble), (std::vector<Cardinal>{1, 5, 9, 0xFFFFFFFF}));
  EXPECT_EQ(ensemble.IndexOf(9), 2);
  EXPECT_EQ(ensemble.IndexOf(2), -5);
  EXPECT_TRUE(ensemble.Remove(9));
  EXPECT_FALSE(ensemble.Remove(9));
  EXPECT_EQ(Parcours(EnsembleInteger{1, -1}), (std::vector<Integer>{-1, 1}));
  EXPECT_EQ(Parcours(EnsembleString{"a", "B", "a"}), (std::vector<std::string>{"B", "a"}));
}

// Neighbouring duplicates are folded, but a descending step is refused. The earlier content is
// lost in that case: the set is empty after the exception.
TEST(Ensemble, SortedArraysAreTakenAsTheyAre) {
  EnsembleInteger ensemble;
  ensemble.AssignSorted({1, 2, 2, 3});
  EXPECT_TRUE(ensemble.IsEqual(std::vector{1, 2, 3}));
  EXPECT_THROW(ensemble.AssignSorted({3, 1}), ERangeError);
  EXPECT_EQ(ensemble.Count(), 0);
}

TEST(Ensemble, UnionAndIntersection) {
  EnsembleInteger ensemble = {1, 3};
  const EnsembleInteger copie = ensemble;
  // The result is the number of values really added: 3 was there already, so only 2 counts.
  EXPECT_EQ(ensemble.UnionWith({2, 3}), 1);
  EXPECT_EQ(ensemble, (EnsembleInteger{1, 2, 3}));
  EXPECT_TRUE(copie.IsSubsetOf(ensemble));
  EXPECT_FALSE(ensemble.IsSubsetOf(copie));
  EXPECT_TRUE(EnsembleInteger().IsSubsetOf(copie));
  ensemble.IntersectWith({3, 4});
  EXPECT_EQ(ensemble, EnsembleInteger{3});
  EXPECT_EQ(copie, (EnsembleInteger{1, 3}));
}

// Inserting at 9 in a list of three appends instead of failing. Extracting position 2 takes 'a'
// out, which moves 'z' from 4 to 3 and makes both 0 and 4 out of range.
TEST(ListeChainee, PositionsRunFromOne) {
  std::list<char> liste = {'a', 'b'};
  InsererElement('e', 1, liste);
  InsererElement('z', 9, liste);
  EXPECT_EQ(ExtraireElementEnPosition(2, liste), 'a');
  EXPECT_EQ(liste, (std::list{'e', 'b', 'z'}));
  EXPECT_EQ(PositionElement('z', liste), 3u);
  EXPECT_EQ(ElementEnPosition(0, liste), nullptr);
  EXPECT_EQ(ElementEnPosition(4, liste), nullptr);
}

}  // namespace
