#include "regles/cours/parente.h"

#include "regles/cours/autorisation.h"
#include "regles/cours/operations.h"
#include "regles/cours/participants.h"
#include "regles/cours/periodes.h"
#include "regles/cours/programmes.h"
#include "regles/cours/proprietes.h"
#include "regles/cours/relations.h"
#include "regles/occupation/grilles.h"
#include "tests/regles/ecole_saine.h"

using enum TypeGenreRessource;

struct CoursEnFamille : EcoleSaine {
  Cardinal martin = professeur("Martin");
  Cardinal aine = pose(6, {martin}, De(1, 10)), second = pose(2, {martin}, De(11, 22));
  Cardinal cadet = pose(kNonPlace, {martin}, De(30, 31));
  Cardinal bloc = pere({martin}, {aine, second, cadet});
  Cardinal seul = pose(40, {martin});
};

TEST_F(CoursEnFamille, SonsAndBrothersAreChosenByStateAndWeeks) {
  EXPECT_THAT(TRequetesCours::ListeFils(base, bloc, kEtatsPlaces, De(10, 40)), ElementsAre(aine, second));
  EXPECT_THAT(TRequetesCours::ListeFils(base, bloc, kEtatsPlaces, De(11, 40)), ElementsAre(second));
  EXPECT_THAT(TRequetesCours::ListeFils(base, bloc, kEtatsNonPlaces), ElementsAre(cadet));
  EXPECT_THAT(TRequetesCours::ListeFreres(base, second), ElementsAre(aine, cadet));
  EXPECT_THAT(TRequetesCours::ListeFreres(base, seul), IsEmpty());
  EXPECT_EQ(TRequetesCours::PlaceDuPremierFilsDansLaSemaine(base, bloc, 99), 2u);
  EXPECT_EQ(DomainePlaceDesFreresDeCoursNumero(base, aine), De(11, 22));
  EXPECT_TRUE(DomainePlaceDesFreresDeCoursNumero(base, bloc).EstVide());
  EXPECT_EQ(CoursPere(base, seul), nullptr);
  EXPECT_THAT(RemplacerFilsParPeres(base, {seul, cadet, aine}, false), ElementsAre(seul, bloc, bloc));
  EXPECT_THAT(RemplacerFilsParPeres(base, {seul, cadet, aine}, true), ElementsAre(bloc, seul));
}

TEST_F(CoursEnFamille, AFatherLastsAsLongAsHisSons) {
  EXPECT_EQ(TRequetesCours::DureeAnnuelleDuCoursNumero(base, bloc), 4u * (10 + 12 + 2));
  EXPECT_EQ(TRequetesCours::DureePlaceeDuCoursNumeroSurDomaine(base, bloc, De(9, 40)), 4u * (2 + 12));
}

TEST_F(CoursEnFamille, SonsAreComparedOnlyWhereTheyAreKnownToDiffer) {
  change(second, [](TypeCours& c) {
    c.Duree = 4;
    c.EffectifCours = 9;
  });
  EXPECT_TRUE(TRequetesCours::TousLesFreresOuFilsDuCoursNumeroOntLaMemeDuree(base, aine));
  change(aine, [](TypeCours& c) { c.Compactabilite = {TypeGenreCompactabilite::NonEvaluable}; });
  EXPECT_FALSE(TRequetesCours::TousLesFreresOuFilsDuCoursNumeroOntLaMemeDuree(base, aine));
  EXPECT_FALSE(TRequetesCours::TousLesFreresOuFilsDuCoursNumeroOntLeMemeEffectifSaisi(base, bloc));
}

TEST_F(CoursEnFamille, TheGravestDifferenceIsTold) {
  using enum TypeGenreCompactabilite;
  using Differences = TypeEnsembleCompactabilite;
  const auto differences = [&](unsigned criteres = CC_Tous) { return ComparerCours(base, aine, second, criteres); };
  EXPECT_EQ(differences(), Differences{NonIdentique});
  EXPECT_EQ(differences(CC_Tous & ~CC_Place), Differences{});
  EXPECT_EQ(ComparerCours(base, aine, aine), Differences{NonIdentique});  // it shares its weeks
  change(second, [](TypeCours& c) { c.CoursMobile = true; });
  EXPECT_EQ(differences(CC_Tous & ~CC_Relations), Differences{NonCompactable});
  EXPECT_EQ(differences(CC_Place | CC_Relations), (Differences{NonIdentique, NonCompactable, NonEvaluable}));
  change(second, [](TypeCours& c) { c.Duree = 3; });
  EXPECT_EQ(differences(), (Differences{NonCompactable, NonEvaluable}));
}

TEST_F(CoursEnFamille, ASonMovesOutsideTheLockedWeeksAndThoseOfHisBrothers) {
  base.ParametresTemps.Modifier([](auto& temps) { temps.DomaineVerrouillage = De(1, 2); });
  const TypeBornesModificationCours bornes =
      CalculerBornesModificationCours(base, aine, ModeAutorisation::Modification);
  EXPECT_EQ(bornes.DomaineDeplacement, De(3, 10) | De(23, 29) | De(32, 52));
  EXPECT_EQ(bornes.DomaineLibre, De(23, 29) | De(32, 52));
  EXPECT_EQ(bornes.NombreSemainesMax, 999 - 12 - 2);
  EXPECT_EQ(bornes.NombreSemainesReference, 24);

  const TypeDomaine semaines = De(1, 22) | De(30, 31);
  EXPECT_EQ(CalculerBornesModificationCours(base, bloc, ModeAutorisation::Consultation),
            (TypeBornesModificationCours{.NombreCoursPlaces = 3,
                                         .NombreCours = 3,
                                         .NombreSemainesMin = 24,
                                         .NombreSemainesMax = 24,
                                         .NombreSemaines = 24,
                                         .DomaineCours = semaines,
                                         .DomaineCoursPropre = semaines}));
}

TEST_F(EcoleSaine, HomologuesHaveTheSameRank) {
  const Cardinal amphis = salle("Amphis", 3), a = pose(0, {amphis, amphis}), b = pose(4, {amphis});
  const Cardinal seconde = NumeroRelationCoursDeRessourceEtCours(base, amphis, a, 2);
  EXPECT_EQ(RangRelationCours(base, seconde), 2u);
  EXPECT_EQ(NumeroRelationHomologue(base, seconde, b), 0u);
  EXPECT_EQ(NumeroRelationHomologue(base, relation(amphis, a), b), relation(amphis, b));
  EXPECT_EQ(NumeroRelationCoursDeRessourceEtCours(base, amphis, a, 0), 0u);
}

TEST_F(EcoleSaine, APartAttendsThroughItsClassAndItsLinks) {
  const Cardinal l1 = classe("L1"), td = partie(l1, TD, "td", "TD"), latin = partie(l1, Option, "latin", "");
  relie(td, latin);
  const Cardinal c = pose(0, {});
  assiste(td, c, De(1, 2)), assiste(l1, c, De(3, 4)), assiste(latin, c, De(9, 12));
  EXPECT_EQ(DomaineRessourceDansCours(base, td, c), De(1, 2));
  EXPECT_EQ(DomaineRessourceDansCours(base, td, c, {.AvecStructure = true}), De(1, 4));
  EXPECT_EQ(DomaineRessourceDansCours(base, td, c, {.AvecLiensPartie = true}), De(1, 2) | De(9, 10));
  EXPECT_EQ(DomaineRessourceDansCours(base, groupe("G", {td}), c, {true, true, true}), De(1, 4) | De(9, 10));
}

TEST_F(EcoleSaine, AClassLeavesItsWeeksToEachGroupThatHoldsIt) {
  const Cardinal l1 = classe("L1"), l2 = classe("L2"), g = groupe("G", {l1, l2}), h = groupe("H", {l1});
  const Cardinal c = pose(0, {l1});
  assiste(g, c, De(1, 3)), assiste(l2, c, De(1, 3)), assiste(h, c, De(9, 10));
  const auto paire = [&](Cardinal r, TypeDomaine d) {
    return TypeRessourceExDomaine{base.Ressource.GetRessourceEx(r), d};
  };
  EXPECT_THAT(
      TRequetesCours::ListeRessourcesEtDomaineDeCoursNumeroSansComposanteDeRegroupement(base, c, De(1, 52), kPublics),
      ElementsAre(paire(g, De(1, 3)), paire(h, De(9, 10)), paire(l1, De(4, 8))));
}

TEST_F(EcoleSaine, SessionsOfAPeriodTouchItsFirstAndLastPlace) {
  const Cardinal martin = professeur("Martin"), c = pose(10, {}, De(3, 5));
  assiste(martin, c, De(4, 4));
  const auto seances = [&](const PeriodeDePlaces& periode) {
    std::vector<TypeSeance> liste;
    TRequetesSeance::AjouterSeancesSurPeriode(base, liste, periode);
    return liste;
  };
  const TypeSeance avecMartin{4, c, relation(martin, c)};
  EXPECT_THAT(seances({De(3, 5), 12, 9}), ElementsAre(avecMartin));
  EXPECT_THAT(seances({De(3, 5), 11, 10}), ElementsAre(avecMartin, TypeSeance{3, c, 0}, TypeSeance{5, c, 0}));
}

TEST_F(EcoleSaine, AnAbsenceCountsWhatItCoversOfEachSession) {
  const Cardinal l1 = classe("L1"), eleve = base.Eleve.CreerArticle({.Ident = ++ident});
  base.RelationRessourceEleve.CreerArticle({++ident, Classe, l1, eleve});
  pose(2, {l1});
  change(pose(6, {l1}), [](TypeCours& c) { c.AppelOblig = true; });
  const Cardinal absence = base.AbsenceEleve.CreerArticle({++ident, 2, 3, 4, 0, eleve});
  const TSommaireAbsenceEleve heures = TRequetesSeance::GetHeuresAbsencesDeAbsence(base, absence);
  EXPECT_NEAR(heures.HCours.jours * 24, 3.5, 1e-6);
  EXPECT_NEAR(heures.HOblig.jours * 24, 2, 1e-6);
  EXPECT_THAT(TRequetesAbsenceEleve::ListeAbsencesSurDomaine(base, De(1, 2) | De(4, 4)), ElementsAre(absence, absence));
  EXPECT_FALSE(TRequetesAbsenceEleve::AuMoinsUneAbsenceSurDomaine(base, De(1, 1) | De(5, 5)));
  EXPECT_THAT(TRequetesAbsenceEleve::ListeAbsencesSurDomaineEtPlace(base, {De(1, 1) | De(5, 5), 0, 0}),
              ElementsAre(absence));
}

TEST_F(EcoleSaine, ACourseShowsThoseWhoComeInItsWeeks) {
  const Cardinal zola = professeur("Zola"), absent = professeur("Absent"), balzac = professeur("Balzac");
  const Cardinal l1 = classe("L1"), td = partie(l1, TD, "td", "TD"), c = pose(0, {zola, balzac, td, l1});
  assiste(absent, c, De(20, 21));
  const Cardinal eleve = base.Eleve.CreerArticle({.Ident = ++ident});
  base.RelationRessourceEleve.CreerArticle({++ident, Classe, l1, eleve});
  base.RelationRessourceEleve.CreerArticle({++ident, TD, td, eleve});
  EXPECT_THAT(TCours::ListeRessourcesDeCoursNumeroPourAffichage(base, c, {Professeur}, De(1, 52), true),
              ElementsAre(balzac, zola));
  EXPECT_THAT(TRequetesCours::NumerosIntervenantsDePublic(base, l1, De(1, 52)), ElementsAre(zola, balzac));
  EXPECT_THAT(TRequetesCours::NumerosElevesDeCoursNumero(base, c, De(1, 1)), ElementsAre(eleve, eleve));
}

TEST_F(CoursEnFamille, SessionsAreRankedThroughAllTheCoursesOfTheTeacher) {
  EXPECT_EQ(NumeroSeanceDansProgramme(base, aine, 3, martin), 5u);
  EXPECT_EQ(NumeroSeanceDansProgramme(base, seul, 3, martin), 6u);
  EXPECT_EQ(NumeroSeanceDansProgramme(base, cadet, 30, martin), 33u);
}

TEST_F(CoursEnFamille, ASonHasTheAvailabilitiesOfHisFather) {
  base.DisponibiliteCours.CreerArticle({++ident, bloc, GRVoeu, kNonPlace - 2, 0xFFFFFFFF, De(1, 1)});
  EXPECT_EQ(TMethodesBitSet::BitCount(OccupationDesDisponibilitesCours(base, aine, GRVoeu)), 2);
  EXPECT_TRUE(TMethodesBitSet::IsEmpty(OccupationDesDisponibilitesCours(base, aine, GRDisponibilite)));
}

TEST_F(Ecole, TheOutermostOperationIsTheOneThatRuns) {
  {
    const TNotifieurDebutFinOperationCours duplication(TO_CoursDuplication, base.Cours);
    { const TNotifieurDebutFinOperationCours creation(TO_CoursCreation, base.Cours); }
    EXPECT_EQ(base.Cours.OperationUtilisateur(), TO_CoursDuplication);
  }
  EXPECT_EQ(base.Cours.OperationUtilisateur(), TO_OperationNulle);
  EXPECT_EQ(IntituleOperation(TO_CoursAppelOblig), "Modification Prés. Oblig.");
  EXPECT_EQ(IntituleOperation(static_cast<TypeOperationUtilisateur>(46)), IntituleOperation(TO_OperationNulle));
}

TEST(Autorisation, EachRefreshIsToldAndKeepsTheModeBefore) {
  Autorisation autorisation;
  int appels = 0;
  const AbonnementEvenement abonnement = autorisation.SurActualisation.Add([&] { ++appels; });
  autorisation.ActualiserModeAutorisation(true);
  autorisation.ActualiserModeAutorisation(false);
  EXPECT_EQ(appels, 2);
  EXPECT_EQ(autorisation.Mode(), ModeAutorisation::Consultation);
  EXPECT_EQ(autorisation.ModePrecedent(), ModeAutorisation::Modification);
}
