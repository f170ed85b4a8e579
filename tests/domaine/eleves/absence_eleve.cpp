#include "domaine/eleves/absence_eleve_matiere.h"
#include "domaine/temps/duree_places.h"
#include "tests/domaine/octets.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// One student of the class 1, who has maths on Monday (places 2 to 5) and sport, where the roll is called, on Tuesday
// (20 to 23), in the weeks 10 to 12.
struct AbsenceEleve : ArticlesStockes {
  AbsenceEleve() {
    base.Eleve.CreerArticle({.Ident = 5});
    base.Ressource.CreerArticle({.Ident = 33, .Genre = TypeGenreRessource::Classe, .Nom = "1 A"});
    base.RelationRessourceEleve.Creer([&](auto& r) {
      r.NumeroRessource = 1;
      r.NumeroEleve = 1;
    });
    for (const auto& [code, place] : {std::pair("SPORT", 20u), std::pair("MATH", 2u)}) {
      const Cardinal matiere = base.Matiere.CreerArticle({.Ident = place, .CodeMatiere = code, .Libelle = " L "});
      const Cardinal cours = base.Cours.CreerArticle({.Ident = place,
                                                      .Etat = TypeEtatCours::Pose,
                                                      .DomaineCours = TypeDomaine::Intervalle(10, 12),
                                                      .Place = place,
                                                      .Duree = 4,
                                                      .NumeroMatiere = matiere,
                                                      .AppelOblig = place == 20});
      base.RelationCours.Creer([&](auto& r) {
        r.NumeroRessource = 1;
        r.NumeroCours = cours;
        r.DomaineRelation = TypeDomaine::Complet();
      });
    }
  }
  Cardinal Absent(TypeIntervalSemaineEtPlace quand) {
    return base.AbsenceEleve.Creer([&](auto& r) {
      r.SemaineDebut = quand.Du.Semaine;
      r.PlaceDebut = quand.Du.Place;
      r.SemaineFin = quand.Au.Semaine;
      r.PlaceFin = quand.Au.Place;
      r.NumeroEleve = 1;
    });
  }
  const TypeIntervalSemaineEtPlace annee{{1, 0}, {52, 120}};
};

TEST_F(AbsenceEleve, StoredAbsencesReadAndWriteTheSameBytes) {
  const Octets octets = Net(9u, 10u, 2u, 12u, 119u, 5u, true, 0u, 0u, 0u, 0u, 1, 2);
  EXPECT_EQ(Ecrit(base.AbsenceEleve, Charge(base.AbsenceEleve, octets)), octets);
  const Octets lien = Net(9u, '\3', 33u, 5u);
  EXPECT_EQ(Ecrit(base.RelationRessourceEleve, Charge(base.RelationRessourceEleve, lien)), lien);
}

TEST_F(AbsenceEleve, AbsencesAreFoundByPeriod) {
  const Cardinal tard = Absent({{12, 4}, {12, 4}}), longue = Absent({{3, 7}, {10, 5}}), tot = Absent({{3, 5}, {3, 6}});
  const TXiAbsenceEleve& absences = base.AbsenceEleve;
  EXPECT_THAT(absences.NumerosAbsenceEleveSurPeriode(annee), ElementsAre(tot, longue, tard));
  EXPECT_THAT(absences.NumerosAbsenceEleveSurPeriode({{3, 6}, {5, 0}}), ElementsAre(tot, longue));
  EXPECT_THAT(absences.NumerosAbsenceEleveParEleveEtPeriode(1, {{10, 5}, {12, 3}}), ElementsAre(longue));
  EXPECT_THAT(absences.NumerosAbsenceEleveParEleveEtPeriode(1, {{10, 6}, {12, 3}}), IsEmpty());
}

TEST_F(AbsenceEleve, ASubjectThatEndedOrHadNotBegunWasNotMissed) {
  Absent({{10, 6}, {10, 19}});
  TAffichageListeAbsenceEleveMatiere liste(base, ColAbsenceEleveMatiereMatiere);
  liste.Initialiser(1, annee);
  EXPECT_EQ(liste.NombreArticlesVisibles(), 0u);
}

TEST_F(AbsenceEleve, MissedTimeIsCountedBySubject) {
  // Half of one maths course; then from its end on, a whole week, and the first place of the last sport course.
  const Cardinal courte = Absent({{10, 4}, {10, 9}});
  Absent({{10, 10}, {12, 20}});
  TAffichageListeAbsenceEleveMatiere liste(base, ColAbsenceEleveMatiereMatiere);
  liste.Initialiser(1, annee);
  ASSERT_EQ(liste.NombreArticlesVisibles(), 2u);
  const auto& maths = *liste.GetElementDeRang(1);
  EXPECT_EQ(maths.NomEtCouleurMatiere.Nom, "MATH - L");
  EXPECT_EQ(maths.DureeAbsenceCoursPeriode, 2u + 4 + 4);
  EXPECT_EQ(maths.DureeAbsenceAppelObligPeriode, 0u);
  EXPECT_EQ(liste.GetElementDeRang(2)->DureeAbsenceAppelObligPeriode, 4u + 4 + 1);
  EXPECT_EQ(liste.GetElementDeRang(3), nullptr);

  liste.SetAbsencesActives({courte}, false);
  ASSERT_EQ(liste.NombreArticlesVisibles(), 1u);
  EXPECT_EQ(liste.GetElementDeRang(1)->StrHCours, " 1h00");
  EXPECT_EQ(liste.GetElementDeRang(1)->StrHOblig, "    -");
  EXPECT_EQ(liste.GetElementDeRang(1)->StrHCoursPeriode, " 5h00");

  liste.SetAbsencesActives({}, true);
  liste.SetColTri(ColAbsenceEleveMatiereAbsenceCoursPeriode);
  EXPECT_EQ(liste.GetElementDeRang(1)->DureeAbsenceCoursPeriode, 9u);

  liste.Initialiser(1, {{13, 0}, {52, 120}});
  EXPECT_EQ(liste.NombreArticlesVisibles(), 0u);
}

TEST_F(AbsenceEleve, AFillThatFailsShowsNothingOfTheOneBefore) {
  Absent({{10, 0}, {10, 30}});
  TAffichageListeAbsenceEleveMatiere liste(base, ColAbsenceEleveMatiereMatiere);
  liste.Initialiser(1, annee);
  ASSERT_EQ(liste.NombreArticlesVisibles(), 2u);
  base.Matiere.DetruireArticle(1);
  EXPECT_THROW(liste.Initialiser(1, annee), EExceptionArticleInexistant);
  EXPECT_EQ(liste.NombreArticlesVisibles(), 0u);
}

TEST(DureePlaces, HoursHaveOneTwoFourOrSixPlaces) {
  EXPECT_EQ(ConvertirDureeEnChaine(3, 6), " 0h15");
  EXPECT_EQ(ConvertirDureeEnChaine(97, 4), "12h07");
  EXPECT_EQ(ConvertirDureeEnChaine(3, 3), "");
}

}  // namespace
