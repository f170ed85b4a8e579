/*
 * Checks that the verification of a base names the right cause for each fault and proposes the
 * right remedies. The fixture is a base without anomalies; verifie spoils it one fault at a time
 * inside a transaction, compares the causes found and rolls back. Other tests look at the remedies
 * themselves, and one applies them and verifies again. The last test covers how the record of past
 * verifications is stored.
 */
#include "regles/verification/verification.h"

#include <functional>

#include "regles/verification/tests_base.h"
#include "tests/regles/ecole_saine.h"

using enum TypeCauseReparation;
using enum TypeGenreRessource;

// A base in which nothing is wrong, and the ways to spoil it.
struct Coherence : EcoleSaine {
  // Runs after the member initialisers below, so the teachers, rooms, class and parts made there
  // are covered too.
  Coherence() {
    for (const Cardinal ressource : base.Ressource.NumerosArticles()) contient(ressource, ressource);
  }
  // Gathers the remedies of one type from all the anomalies, in the order in which they were
  // proposed.
  template <typename R>
  static std::vector<R> remedes(const Anomalies& anomalies) {
    std::vector<R> liste;
    for (const Anomalie& anomalie : anomalies) {
      for (const Remede& remede : anomalie.Remedes) {
        if (const R* voulu = std::get_if<R>(&remede)) liste.push_back(*voulu);
      }
    }
    return liste;
  }
  // Overwrites the weeks of the existing relation, whereas assiste adds another one for the same
  // pair.
  void semainesDe(Cardinal ressource, Cardinal cours, TypeDomaine semaines) {
    modifie(base.RelationCours, relation(ressource, cours), [&](auto& r) { r.DomaineRelation = semaines; });
  }
  struct Faute {
    std::function<void()> Commettre;
    TypeCausesReparation Causes;
    Cardinal Cours = 0;  // whose test finds as much
  };
  // Each row must start from a clean base, hence the transaction on every table. The checks made
  // while it is open are EXPECT, because a failed ASSERT would return before the rollback and
  // leave the fault in place for the following tests of the base.
  void verifie(const std::vector<Faute>& fautes) {
    for (const Faute& faute : fautes) {
      // The index of the row tells which fault failed.
      SCOPED_TRACE(&faute - fautes.data());
      ASSERT_THAT(AnomaliesDeLaBase(base), IsEmpty());
      for (const auto& table : base.Tables()) table->InitTransaction();
      faute.Commettre();
      EXPECT_EQ(CausesDe(AnomaliesDeLaBase(base)), faute.Causes);
      // Rows that create their course inside Commettre leave Cours at 0, as its number is not
      // known beforehand.
      if (faute.Cours != 0) EXPECT_EQ(CausesDe(AnomaliesDuCours(base, faute.Cours)), faute.Causes);
      for (const auto& table : base.Tables()) table->AnnulerTransaction();
    }
  }
  template <typename C>
  std::function<void()> met(Cardinal cours, C TypeCours::*champ, std::type_identity_t<C> valeur) {
    return [=, this] { change(cours, [&](TypeCours& c) { c.*champ = valeur; }); };
  }

  Cardinal martin = professeur("Martin"), durand = professeur("Durand"), amphis = salle("Amphis", 2), l1 = classe("L1");
  Cardinal td = partie(l1, TD, "td", "TD"), latin = partie(l1, Option, "latin", "");
  // The members are built in this order, and each uses those above it. Simple fills places 0 and 1
  // and takes one of the two rooms of amphis.
  Cardinal simple = pose(0, {martin, td, amphis});
  // The two sons share out weeks 1 to 10 without meeting, and their father covers them all.
  Cardinal aine = pose(20, {martin}, De(1, 5)), cadet = pose(24, {martin}, De(6, 10));
  Cardinal bloc = pere({martin}, {aine, cadet});
};

TEST_F(Coherence, EachFaultOfACourseHasItsCause) {
  using C = TypeCours;
  // One change can have several causes: a duration of 0 is only a wrong duration, while a huge one
  // also spoils the place and the state and runs into other courses. A resource may have two
  // relations with a course if their weeks are apart; 1 to 5 and 5 to 6 share week 5.
  verifie({
      {met(simple, &C::Duree, 0), {DureeInvalide}, simple},
      {met(simple, &C::Duree, 0xFFFFFFFF), {DureeInvalide, PlaceInvalide, EtatInvalide, Superposition}, simple},
      {met(simple, &C::Place, kParJour - 1 + 40), {PlaceInvalide, EtatInvalide}, simple},
      {met(simple, &C::Place, kNonPlace), {EtatInvalide}, simple},
      {met(simple, &C::Etat, static_cast<TypeEtatCours>(9)), {PlaceInvalide, EtatInvalide}, simple},
      {met(simple, &C::Protection, TypeProtectionAcces::AccesProtege), {ProtectionInvalide}, simple},
      {met(simple, &C::NombreSemaines, 3), {NombreSeancesInvalide}, simple},
      {met(simple, &C::DomainePotentiel, De(1, 11)), {DomainePotentielInvalide}, simple},
      {met(simple, &C::DomaineCours, TypeDomaine::DepuisInt64(0x7FF)), {DomaineCoursInvalide}, simple},
      {met(simple, &C::Fractionnement, TypeGenreFractionnement::Superposable), {FractionnementInvalide}, simple},
      {met(simple, &C::ParenteCours, TypeParenteCours::CoursFils), {ParenteInvalide}, simple},
      {[&] { semainesDe(martin, simple, De(1, 11)); }, {DomaineRelationInvalide}, simple},
      {[&] { assiste(groupe("", {l1}), pose(60, {durand}), De(1, 10)); }, {RelationCoursInvalide}},
      {[&] { semainesDe(amphis, simple, De(1, 5)), assiste(amphis, simple, De(5, 6)); },
       {RelationCoursInvalide},
       simple},
      {[&] {
         pose(kNonPlace, {durand, durand, durand});
       },
       {DoublonRelationCours}},
      {[&] { pose(kNonPlace, {}, {}); }, {CoursSansRessource}},
  });
}

TEST_F(Coherence, AFamilyIsTestedThroughAnyOfItsMembers) {
  using C = TypeCours;
  // The last value is often another member than the one spoiled: a wrong place on the father must
  // be found from a son, and a wrong duration on a son from the father. Two sons at the same
  // place, or a father with a single son, are faults of compactness.
  verifie({
      {met(bloc, &C::Place, 0), {PlacePereInvalide}, aine},
      {met(bloc, &C::Etat, TypeEtatCours::APoser), {EtatPereInvalide}, bloc},
      {met(bloc, &C::DomaineCours, De(1, 9)), {DomaineCoursInvalide}, cadet},
      {met(bloc, &C::CoursMobile, true), {MobiliteInvalide}, bloc},
      {met(cadet, &C::Duree, 3), {CompactabiliteInvalide}, bloc},
      {met(cadet, &C::Place, 20), {CompactageInvalide}, bloc},
      {met(cadet, &C::Proprietaire, 1), {ProtectionInvalide, CompactabiliteInvalide}, bloc},
      {[&] { semainesDe(martin, bloc, De(1, 9)); }, {RelationCoursInvalide}, bloc},
      {[&] { semainesDe(martin, aine, De(1, 6)); }, {DomaineRelationFilsInvalide}, aine},
      {[&] {
         base.RelationParenteCours.CreerArticle({++ident, simple, simple});
       },
       {RelationParenteInvalide},
       simple},
      {[&] { pere({durand}, {pose(60, {durand})}); }, {CompactageInvalide}},
  });
}

TEST_F(Coherence, NobodyIsAtTwoPlacesAtOnce) {
  // Simple is at places 0 and 1 in weeks 1 to 10. Martin at place 1 meets it in week 10 but not in
  // 11 and 12, nor at place 2. The whole class meets its part td, and so does latin once they are
  // linked. Amphis has two rooms: one more course fits, but two more rooms make three. An
  // unavailability is not an overlap.
  verifie({
      {[&] { pose(1, {martin}, De(10, 12)); }, {Superposition}, simple},
      {[&] {
         pose(1, {martin}, De(11, 12)), pose(2, {martin}), pose(0, {latin, amphis});
       },
       {},
       simple},
      {[&] { pose(1, {l1}); }, {Superposition}, simple},
      {[&] { pose(1, {latin}), relie(latin, td); }, {Superposition}, simple},
      {[&] {
         pose(1, {amphis, amphis});
       },
       {Superposition},
       simple},
      {[&] { pose(24, {martin}, De(6, 6)); }, {Superposition}, bloc},
      {[&] { plage(martin, GRDisponibilite, 0, 5, De(1, 52)); }, {}, simple},
  });
}

TEST_F(Coherence, OfTwoLinkedPartsInACourseOnlyOneLeaves) {
  relie(td, latin);
  const Cardinal c = pose(kNonPlace, {latin});
  // Td is there in weeks 1 to 4 and latin in all ten. Since linked parts cannot attend together,
  // latin keeps what is left, 5 to 10, and td is not touched.
  assiste(td, c, De(1, 4));
  const auto modifiees = remedes<remede::ModifierRelationCours>(AnomaliesDuCours(base, c));
  ASSERT_EQ(modifiees.size(), 1u);
  EXPECT_EQ(modifiees[0].Relation, relation(latin, c));
  EXPECT_EQ(modifiees[0].Domaine, De(5, 10));
}

TEST_F(Coherence, TwoLinkedClassesAttendNoCourseTogetherPlacedOrNot) {
  const Cardinal l2 = classe("L2");
  relie(l1, l2);
  // The course without a place is tested as well, because the fault lies in who attends and not in
  // when.
  for (const Cardinal place : {kNonPlace, Cardinal{60}}) {
    const Cardinal commun = pose(place, {l1, l2});
    const auto supprimees = remedes<remede::SupprimerRelationCours>(AnomaliesDuCours(base, commun));
    ASSERT_EQ(supprimees.size(), 1u);
    EXPECT_EQ(supprimees[0].Relation, relation(l2, commun));
  }
}

TEST_F(Coherence, SonsThatOverlapMakeAMobileFamilyThatThenHolds) {
  // Both sons now hold week 5, so their weeks no longer add up to those of the father.
  change(cadet, [](TypeCours& c) {
    c.DomaineCours = c.DomainePotentiel = De(5, 10);
    c.NombreSemaines = 6;
  });
  // The remedies are all collected before the first write, so the rewritten courses do not change
  // which ones are applied.
  for (const auto& [numero, contenu] : remedes<remede::RecrireCours>(AnomaliesDuCours(base, bloc))) {
    base.Cours.ModifierArticle(numero, contenu);
  }
  EXPECT_TRUE(base.Cours.EstCumulable(aine) && base.Cours.Get(aine).CoursMobile);
  EXPECT_EQ(base.Cours.Get(aine).DomainePotentiel, De(1, 10));
  // The weeks of the sons are added up, 5 and 6, although together they cover only ten different
  // weeks.
  EXPECT_EQ(base.Cours.Get(bloc).NombreSemaines, 11u);
  // Applying the remedies leaves one cause, which a further verification still reports.
  EXPECT_EQ(CausesDe(AnomaliesDuCours(base, bloc)), TypeCausesReparation{CompactabiliteInvalide});
}

TEST_F(Coherence, EachFaultOfAResourceHasItsCause) {
  // Prepares a change to a resource, to be run later inside the transaction of verifie.
  const auto retouche = [&](Cardinal ressource, auto changement) {
    return [=, this] { modifie(base.Ressource, ressource, changement); };
  };
  // One teacher without a name or a code is accepted, but not two. The part without a class is
  // made a member of itself first, so that the missing class is its only fault.
  verifie({
      {retouche(durand, [](auto& r) { r.Genre = static_cast<TypeGenreRessource>(6); }), {GenreInvalide}},
      {retouche(durand,
                [](auto& r) {
                  r.Nom = "";
                  r.Code = "D";
                }),
       {NomRessourceVide}},
      {retouche(l1,
                [](auto& r) {
                  r.Nom = "";
                  r.Code = "L";
                }),
       {NomRessourceVide}},  // whose parts stay
      {[&] { professeur(""); }, {}},
      {[&] {
         professeur("");
         professeur("");
       },
       {NomRessourceVide}},
      {retouche(td, [](auto& r) { r.Prenom = "Marc"; }), {PrenomInvalide}},
      {retouche(amphis, [](auto& r) { r.Protection = TypeProtectionAcces::AccesProtege; }), {ProtectionInvalide}},
      {[&] { classe("L2"); }, {PartitionOptionManquante, RelationRessourceInvalide}},
      {[&] { contient(martin, durand); }, {RelationRessourceInvalide}},
      {[&] {
         const Cardinal orphelin = ressource(TD, "orphelin");
         contient(orphelin, orphelin);
       },
       {RelationRessourceInvalide}},
      {[&] { relie(l1, td); }, {LiensPartieInvalide}},
  });
}

TEST_F(Coherence, AnAvailabilityKeepsWhatItDoesNotShare) {
  // The wish at 4 and 5 comes first and stays. The other two plages here must not count: they
  // cover 0 to 9, but one is of another kind and the other belongs to another teacher.
  plage(martin, GRVoeu, 4, 5, De(1, 1)), plage(martin, GRDisponibilite, 0, 9, De(1, 1)),
      plage(durand, GRVoeu, 0, 9, De(1, 1));
  // Wishes are compared by place even when their weeks differ. Taking 4 and 5 out of 2 to 7 leaves
  // 2 to 3 and 6 to 7; after that, 3 to 7 has nothing of its own left and is deleted.
  const Cardinal large = plage(martin, GRVoeu, 2, 7, De(2, 2)), couverte = plage(martin, GRVoeu, 3, 7, De(3, 3));
  // This is a fault too, but with AvecArret the verification ends before reporting it.
  change(simple, [](TypeCours& c) { c.Duree = 0; });
  const Anomalies anomalies = AnomaliesDeLaBase(base, TypeGenreVerification::AvecArret);
  EXPECT_EQ(CausesDe(anomalies), TypeCausesReparation{IndisponibiliteInvalide});
  std::vector<std::tuple<Cardinal, Cardinal, Cardinal>> ecrites;
  for (const auto& r : remedes<remede::EcrireDisponibilite>(anomalies))
    ecrites.emplace_back(r.Numero, r.Contenu.PlaceDebut, r.Contenu.PlaceFin);
  // The first piece keeps the number of the old record; 0 marks a record to be created for the
  // second.
  EXPECT_THAT(ecrites, ElementsAre(std::tuple(large, 2u, 3u), std::tuple(0u, 6u, 7u)));
  EXPECT_EQ(remedes<remede::SupprimerDisponibilite>(anomalies).at(0).Numero, couverte);

  // Counted first, because the base may already call for other touches.
  const std::size_t avant = RetouchesSansCause(base).size();
  plage(l1, GRVoeu, 500, 600, De(1, 1));
  const std::vector<Remede> retouches = RetouchesSansCause(base);
  ASSERT_EQ(retouches.size(), avant + 1);
  // A start beyond the last place is brought back to it.
  EXPECT_EQ(std::get<remede::EcrireDisponibilite>(retouches.back()).Contenu.PlaceDebut, kNonPlace - 1);
}

TEST(InfosVerifications, AreTwoDatesAndTwoWords) {
  const TypeInfosVerifications infos{TDateTime(2.0), TDateTime(-2.0), 0x0102, 0x0304};
  const TypeEtatVerifications etat = EcrireInfosVerifications(infos);
  // The length is given explicitly because the text contains zero bytes, which would otherwise end
  // it at once. Each word is stored with its low byte first.
  EXPECT_EQ(std::string(etat.data(), 20), std::string("\0\0\0\0\0\0\0\x40\0\0\0\0\0\0\0\xC0\2\1\4\3", 20));
  EXPECT_EQ(LireInfosVerifications(etat), infos);
}
