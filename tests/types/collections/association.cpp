/*
 * Pins down how the keyed collections behave at their edges: what counts as absent, the order in
 * which pairs come out, and what a change or merge leaves behind. The tests fill a container
 * through its setters in a mixed key order, then read it back by key, by value or by loop, so
 * sorting shows up in the expected lists. The association types drop a pair whose value equals
 * their default, while the mappings at the end keep such pairs. Steps inside a test build on one
 * another, so moving a line changes the later expectations.
 */
#include "types/collections/association.h"

#include <gtest/gtest.h>

#include <ranges>

#include "types/collections/association_login.h"
#include "types/collections/mapping.h"
#include "types/semaines/association_domaine.h"

namespace {

using Couples = std::vector<TCouple<Integer, Integer>>;

// The constructor argument, 7, is both the answer for a missing key and a value that cannot be
// stored. Setting "c" to 7 therefore adds nothing and the count stays at 2, while setting "b" to 7
// removes the pair it had. Keys are case sensitive, so "B" falls back to 7.
TEST(Association, TheDefaultValueMeansAbsent) {
  TAssociationStringCardinal association(7);
  association.SetValeur("b", 1);
  association.SetValeur("a", 2);
  association.SetValeur("b", 3);
  association.SetValeur("c", 7);
  EXPECT_EQ(association.NombreCles(), 2);
  EXPECT_EQ(association.GetValeur("b"), 3u);
  EXPECT_EQ(association.GetValeur("B"), 7u);
  EXPECT_EQ(association.NiemeCle(association.IndexOf("b")), "b");
  EXPECT_EQ(association.IndexOf("c"), -1);
  association.SetValeur("b", 7);
  EXPECT_FALSE(association.CleEstPresente("b"));
}

// ChercherCle gives the greatest key that is not above its argument: with keys 10, 20 and 30, 25
// finds 20 and 40 finds 30. Below the smallest key, or in an empty association, there is no
// result, which the caller must test before using it.
TEST(Association, NearestKeyBelow) {
  TAssociationCardinalCardinal association;
  EXPECT_FALSE(association.ChercherCle(1));
  for (const Cardinal cle : {30, 10, 20}) association.SetValeur(cle, 1);
  EXPECT_EQ(association.ChercherCle(20), 20u);
  EXPECT_EQ(association.ChercherCle(25), 20u);
  EXPECT_EQ(association.ChercherCle(40), 30u);
  EXPECT_FALSE(association.ChercherCle(5));
}

// ParValeur sorts by value and then by key, hence key 1 before key 3 for the shared value 30. Any
// index kept by value has to follow SetValeur: once key 2 moves from 10 to 30, nothing may be
// found under 10.
TEST(Association, SearchesByValueFollowEachChange) {
  TAssociation<Integer, Integer> association;
  for (const auto& [cle, valeur] : Couples{{1, 30}, {2, 10}, {3, 30}, {4, 20}}) association.SetValeur(cle, valeur);
  EXPECT_EQ(association.ParValeur(), (Couples{{2, 10}, {4, 20}, {1, 30}, {3, 30}}));
  EXPECT_EQ(association.ClesDeValeur(30), (std::vector<Integer>{1, 3}));
  association.SetValeur(2, 30);
  EXPECT_EQ(association.ValeurEstPresente(30), 1);
  EXPECT_FALSE(association.ValeurEstPresente(10));
  // The pair is detached only if key and value both match; key 2 now holds 30, so asking for 10
  // changes nothing.
  EXPECT_FALSE(association.DetacherAssociation(2, 10));
  EXPECT_TRUE(association.DetacherAssociation(2, 30));
  EXPECT_EQ(association.EnleverSi([](Integer cle, Integer valeur) { return cle == 1 || valeur == 20; }), 2);
  EXPECT_EQ(association.ParValeur(), (Couples{{3, 30}}));
}

// Fusionner has no rollback. Keys are taken in ascending order, so 1 is added, key 2 meets 20
// against 21 and stops the merge, and 3 is not reached. The caller keeps a partly merged
// association after a false result.
TEST(Association, MergingStopsAtAConflict) {
  TAssociation<Integer, Integer> association, source;
  association.SetValeur(2, 20);
  for (const auto& [cle, valeur] : Couples{{1, 10}, {2, 21}, {3, 30}}) source.SetValeur(cle, valeur);
  EXPECT_FALSE(association.Fusionner(source));
  EXPECT_EQ(association.ParValeur(), (Couples{{1, 10}, {2, 20}}));
  // A source with another default value is refused even when empty, since the same value would
  // mean absent on one side and present on the other.
  EXPECT_FALSE(association.Fusionner(TAssociation<Integer, Integer>(1)));
  association.SetValeur(2, 21);
  EXPECT_TRUE(association.Fusionner(source));
  EXPECT_EQ(association.NombreCles(), 3);
}

// Pairs share ownership of their object, and storing null removes the pair: after key 1 is
// cleared, the count of 2 is the local pointer plus key 2. The loop must hold its own reference to
// the pairs, otherwise Vider would leave valeur dangling; the count falls back to 1 once the loop
// ends.
TEST(Association, ObjectsGoWithTheirLastPair) {
  TAssociationCardinalObjet<int> association;
  const auto objet = std::make_shared<int>(1);
  association.SetValeur(1, objet);
  association.SetValeur(2, objet);
  association.SetValeur(1, nullptr);
  EXPECT_EQ(objet.use_count(), 2);
  for (const auto& [cle, valeur] : association) {
    association.Vider();
    EXPECT_EQ(*valeur, 1);
  }
  EXPECT_EQ(objet.use_count(), 1);
}

// Encrypting the same login twice gives different bytes, so keys must be compared by their
// decrypted, case-folded text. The third call then replaces the value 1 by 3 instead of adding a
// key.
TEST(Association, OneLoginIsOneKey) {
  TAssociationLoginHexaObjet<int> association;
  association.SetValeur(CrypterLogin("dupont"), std::make_shared<int>(1));
  association.SetValeur(CrypterLogin("DURAND"), std::make_shared<int>(2));
  association.SetValeur(CrypterLogin("Dupont"), std::make_shared<int>(3));
  EXPECT_EQ(association.NombreCles(), 2);
  EXPECT_EQ(*association.GetValeur(CrypterLogin("DUPONT")), 3);
}

// A number whose domain is empty has no pair. Week 53 is not accepted, so key 6 is not created,
// and excluding week 52 from key 4 removes that key. GetListe returns intersections: 1 to 3 cut by
// 3 to 9 leaves week 3 for key 5, and key 4 is left out.
TEST(AssociationDomaine, NumbersWithoutWeeksAreNotKept) {
  TAssociationCardinalDomaine association;
  EXPECT_EQ(association.AjouterDomaine(5, TypeDomaine::Intervalle(1, 3)), TypeDomaine::Intervalle(1, 3));
  EXPECT_EQ(association.Inclure(4, 52), TypeDomaine::Semaine(52));
  EXPECT_EQ(association.Inclure(6, 53), TypeDomaine());
  EXPECT_EQ(association.GetListe(TypeDomaine::Intervalle(3, 9)), (TypeNumerosEtDomaines{{5, TypeDomaine::Semaine(3)}}));
  EXPECT_EQ(association.ParValeur().front().Cle, 5u);
  EXPECT_EQ(association.Exclure(4, 52), TypeDomaine());
  EXPECT_EQ(association.NombreCles(), 1);
  association.EnleverDomainePartout(TypeDomaine::Complet());
  EXPECT_EQ(association.NombreCles(), 0);
}

// Here 0 is an ordinary value, so key 5 counts among the three pairs, and setting it twice adds
// nothing. The copy must keep 1 under key 3 after the original changes to 9. Keys sort as signed
// numbers, which puts -1 last in the reversed loop.
TEST(Mapping, EmptyValuesAreKept) {
  MappingIntegerInteger mapping;
  for (const auto& [cle, valeur] : Couples{{5, 0}, {-1, 3}, {3, 1}, {5, 0}}) mapping.SetValeur(cle, valeur);
  const MappingIntegerInteger copie = mapping;
  mapping.SetValeur(3, 9);
  EXPECT_EQ(copie.GetValeur(3), 1);
  EXPECT_EQ(copie.NombreAssocs(), 3);
  EXPECT_TRUE(copie.CleEstPresente(5));
  std::vector<Integer> cles;
  for (const auto& [cle, valeur] : copie | std::views::reverse) cles.push_back(cle);
  EXPECT_EQ(cles, (std::vector<Integer>{5, 3, -1}));
}

// The first AjouterValeur creates the list and the next appends to it, in call order and without
// sorting. A list obtained earlier does not grow with it, and an unknown key reads as an empty
// list.
TEST(Mapping, ListsGrowUnderTheirKey) {
  MappingCardinalListeCardinal mapping;
  mapping.AjouterValeur(1, Cardinal{7});
  const ListeCardinal avant = mapping.GetValeur(1);
  mapping.AjouterValeur(1, Cardinal{6});
  EXPECT_EQ(mapping.GetValeur(1), (ListeCardinal{7, 6}));
  EXPECT_EQ(avant, ListeCardinal{7});
  EXPECT_EQ(mapping.GetValeur(2).Count(), 0);
}

}  // namespace
