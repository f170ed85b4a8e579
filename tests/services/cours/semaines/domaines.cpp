#include "services/cours/semaines/domaines.h"

#include "tests/services/cours/banc_familles.h"

namespace {

struct DomainesDeCours : BancFamilles {
  std::string apres(Cardinal cours, const TypeModificationDomaines& demande) {
    EXPECT_EQ(TexteComplet(changeSemaines(cours, demande)), "");
    return etat(TRequetesCours::NumeroPere(base, porteurs.at(0)));
  }
};

TEST_F(DomainesDeCours, AddedWeeksArePlacedWhereNothingStandsInTheWay) {
  const Cardinal genant = fixe(De(12, 12), {ada}, 0);
  const TDateTime lundi13 = base.ParametresTemps->PremiereDate + 12 * 7;
  base.JourFerie.Creer([&](auto& r) { r.DateDebut = r.DateFin = lundi13; });
  const std::pair<TypeModificationDomaines, std::string> cas[] = {
      {{.ADCAAjouter = De(9, 11)}, "Pose [1..11] en 0"},
      {{.ADCAEnlever = De(9, 11)}, "Pose [1..8] en 0"},
      {{.ADCAAjouter = De(11, 14)}, "APoser [12..13] + Pose [1..11,14] en 0"},
      {{.ADCAAjouter = De(11, 14), .APlacementSurJourFerie = true}, "APoser [12] + Pose [1..11,13..14] en 0"},
      {{.ADCAAjouter = De(11, 12), .APlaceFutur = 4}, "Pose [1..10] en 0 + Pose [11..12] en 4"},
      {{.ADCAAjouter = De(8, 11), .ADCAEnlever = De(1, 10), .ARemplacementPeriode = true, .APlaceFutur = 4},
       "Pose [8..11] en 4"},
      {{.ADCAAjouter = De(12, 12), .APlaceFutur = 0, .AOnForcePlacementCours = true}, "Pose [1..10,12] en 0"}};
  for (const auto& [demande, attendu] : cas) {
    const Cardinal cours = fixe(De(1, 10), {ada}, 0);
    EXPECT_EQ(apres(cours, demande), attendu);
    EXPECT_EQ(presences(cours), "Ada" + base.Cours.Get(cours).DomaineCours.EnChaine());
    EXPECT_EQ(anomalies(), "");
    s.SupprimerTableau({cours}, kAnnee, false, {}, kAnnulerSiErreur);
  }
  EXPECT_EQ(etat(genant), "APoser [12]");
}

TEST_F(DomainesDeCours, AnotherPeriodLeavesTheLockedLessonsWhereTheyWere) {
  const Cardinal cours = fixe(De(1, 4), {ada}, 0);
  verrouille(De(1, 2));
  EXPECT_EQ(apres(cours, {.ADCAAjouter = De(7, 8), .ARemplacementPeriode = true, .APlaceFutur = 4}),
            "APoser [3..4] + Pose [1..2] en 0 + Pose [7..8] en 4");
}

TEST_F(DomainesDeCours, ASessionTakesItsRollCallAlong) {
  const Cardinal cours = fixe(De(1, 6), {ada}, 0);
  for (const Cardinal semaine : {2, 4, 6}) {
    base.Appel.Creer([&](TypeAppel& r) {
      r.NumeroCours = cours;
      r.Semaine = semaine;
    });
  }
  apres(cours, {.ADCAEnlever = De(1, 2)});
  s.SupprimerTableau({cours}, De(3, 4), false, {}, kAnnulerSiErreur);
  EXPECT_EQ(apres(cours, {.ADCAAjouter = De(2, 4)}), "Pose [2..6] en 0");
  EXPECT_THAT(base.Appel.FIndexParCoursEtSemaine.Extraire(&TypeAppel::Semaine, cours), testing::ElementsAre(6));
}

TEST_F(DomainesDeCours, NewWeeksGoToThoseOnDisplayOrToThoseWhoLoseSome) {
  const Cardinal cours = fixe(De(1, 10), {un});
  s.AjouterRessourceNumero(cours, ada, De(1, 5), false);
  s.AjouterRessourceNumero(cours, bob, De(6, 10), false);
  apres(cours, {.ADCAAjouter = De(11, 11), .APeriodeAffichage = De(6, 6)});
  apres(cours,
        {.ADCAAjouter = De(20, 20), .ADCAEnlever = De(1, 1), .ADeplacementDomaineAEnleverVersDomaineAJouter = true});
  EXPECT_EQ(presences(cours), "Ada[2..5,20] Bob[6..11] Un[2..11,20]");
}

TEST_F(DomainesDeCours, ABookingRequestFollowsItsCourse) {
  const Cardinal cours = fixe(De(1, 10), {labos}, 0);
  const Cardinal demandeur = base.CopieUtilisateur.Creer([](auto& r) {
    r.Nom = "Accueil";
    r.NoOriginal = 77;
  });
  const Cardinal demande = base.DemandeReservation.Creer([&](TypeDemandeReservation& r) {
    r.GenreDemandeur = ddrUtilisateur;
    r.NumeroDemandeur = demandeur;
    r.NumeroCours = cours;
    r.NumeroMatiere = base.Cours.Get(cours).NumeroMatiere;
    r.NumeroTypologie = base.Cours.Get(cours).NumeroTypologie;
  });
  apres(cours, {.ADCAAjouter = De(11, 12)});
  EXPECT_EQ(base.DemandeReservation.Get(demande).DomaineDemande, De(1, 12));
}

TEST_F(DomainesDeCours, AMobileFamilySharesItsPotentialWeeks) {
  const Cardinal cours = pose(mobile(2, De(1, 6), {ada}), 0, De(1, 2));
  EXPECT_EQ(apres(cours, {.ANouvNbSeances = 4}), "APoser 2 dans [3..6] + Pose [1..2] en 0 dans [1..6]");
  EXPECT_EQ(apres(porteurs[0], {.ADPAAjouter = De(7, 8), .ADCAAjouter = De(8, 8)}),
            "APoser 2 dans [3..7] + Pose [1..2,8] en 0 dans [1..8]");
  EXPECT_EQ(apres(cours, {.ADPAEnlever = De(3, 4)}), "APoser 2 dans [5..7] + Pose [1..2,8] en 0 dans [1..2,5..8]");
  EXPECT_EQ(presences(cours), "Ada[1..2,5..8]");
}

TEST_F(DomainesDeCours, ACourseWhoseWeeksAreAllLockedCanStillBeGivenAnother) {
  const Cardinal cours = pose(mobile(2, De(1, 4), {ada}), 0, De(1, 2));
  verrouille(De(1, 4));
  EXPECT_EQ(apres(cours, {.ADPAAjouter = De(8, 8), .ADCAAjouter = De(8, 8)}), "Pose [1..2,8] en 0 dans [1..4,8]");
}

TEST_F(DomainesDeCours, TheCheckTellsWhatIsWrong) {
  using enum ControleDomaines;
  const Cardinal cours = fixe(De(1, 10), {ada}, 0), impose = pose(fixe(De(1, 10), {un}), 0, kAnnee, Impose);
  const Cardinal libre = pose(mobile(3, De(1, 6), {bob}), 0, De(2, 4));
  verrouille(De(1, 1) | De(20, 20));
  struct Cas {
    Cardinal Cours;
    TypeModificationDomaines Demande;
    ControleDomaines Attendu;
  };
  for (Cas cas : {Cas{cours, {.ADPAAjouter = De(11, 11), .ADCAAjouter = De(3, 3), .ANouvNbSeances = 10}, RienAFaire},
                  {cours, {.ADCAEnlever = De(1, 2)}, Refusee},
                  {cours, {.ADCAAjouter = De(20, 21)}, Refusee},
                  {cours, {.ANouvNbSeances = 11}, TropPeuDeSemaines},
                  {cours, {.ADCAAjouter = De(11, 12), .ANouvNbSeances = 11}, TropPeuDeSeances},
                  {impose, {.ADCAEnlever = De(5, 5), .AEtatsOuLeVerrouillageEstActifEnMono = {Impose}}, Refusee},
                  {libre, {.ADCAEnlever = kAnnee}, RienNeResterait},
                  {libre, {.ADCAAjouter = De(7, 7)}, Refusee},
                  {libre, {.ADPAEnlever = De(4, 5)}, Refusee},
                  {libre, {.ANouvNbSeances = 2}, Refusee},
                  {libre, {.ADPAEnlever = De(6, 6), .ANouvNbSeances = 6}, TropPeuDeSemaines}}) {
    EXPECT_THAT(refus([&] { return changeSemaines(cas.Cours, cas.Demande); }),
                testing::HasSubstr("Modification impossible"));
    EXPECT_EQ(VerifierModificationDomaines(c, cas.Cours, cas.Demande), cas.Attendu);
  }
  EXPECT_EQ(refus([&] { return changeSemaines(cours, {.ADCAAjouter = De(11, 11), .APlaceFutur = nulle + 1}); }),
            "Contexte d'appel incorrect");
}

struct MobiliteDeCours : BancFamilles {
  using enum TypeMobiliteCours;
  IResultat devient(Cardinal cours, TypeMobiliteCours mobilite, bool fractionnable = true) {
    return s.ModifierProprietesPlacementTableau({cours}, fractionnable, mobilite, OOT_ContinuerSiErreur);
  }
};

TEST_F(MobiliteDeCours, AFamilyBecomesMobileAndFixedAgain) {
  const Cardinal cours = fixe(De(1, 10), {ada}), fils = pose(cours, 0, De(1, 4));
  s.AjouterRessourceNumero(fils, bob, kAnnee, false);
  EXPECT_EQ(s.ModifierMobiliteTableau({cours}, true, OOT_ContinuerSiErreur), nullptr);
  EXPECT_EQ(etat(cours), "APoser 6 dans [5..10] + Pose [1..4] en 0 dans [1..10]");
  EXPECT_EQ(presences(fils), "Ada[1..10] Bob[1..4]");
  EXPECT_EQ(devient(cours, Cumulable), nullptr);
  EXPECT_EQ(etat(cours), "APoser 6 dans [1..10] + Pose [1..4] en 0 dans [1..10]");
  EXPECT_EQ(anomalies(), "");
  EXPECT_EQ(devient(cours, Mobile), nullptr);
  EXPECT_THAT(refus([&] { return devient(cours, Determine); }), testing::HasSubstr("Modification impossible"));

  pose(TRequetesCours::ListeFreres(base, fils).at(0), 4, kAnnee);
  EXPECT_EQ(devient(cours, Determine), nullptr);
  EXPECT_EQ(etat(cours), "Pose [1..4] en 0 + Pose [5..10] en 4");
  EXPECT_EQ(presences(fils), "Ada[1..4] Bob[1..4]");
}

TEST_F(MobiliteDeCours, WhatIsOpenToACourse) {
  const Cardinal entier = fixe(De(1, 10), {ada}), pere = fixe(De(1, 10), {ada}), fils = pose(pere, 0, De(1, 4));
  EXPECT_EQ(devient(entier, Determine, false), nullptr);
  const Cardinal libre = mobile(8, De(1, 10), {ada}), cumulable = mobile(2, De(1, 10), {bob});
  EXPECT_EQ(devient(cumulable, Cumulable), nullptr);
  pose(pose(cumulable, {Pose, 0, De(1, 1)}).NumCoursHorsFraction, 4, De(1, 1));

  using Mobilites = EnsembleDe<TypeMobiliteCours>;
  EXPECT_EQ(MobilitesPossiblesCours(base, entier), Mobilites{Mobile});
  EXPECT_EQ(MobilitesPossiblesCours(base, libre), Mobilites{Cumulable});
  EXPECT_EQ(MobilitesPossiblesCours(base, cumulable), Mobilites{});
  for (const auto& cas : {std::tuple(entier, Determine, false),
                          {entier, Cumulable, false},
                          {pere, Determine, false},
                          {fils, Mobile, true},
                          {cumulable, Mobile, true}}) {
    EXPECT_THAT(refus([&] { return devient(std::get<0>(cas), std::get<1>(cas), std::get<2>(cas)); }),
                testing::HasSubstr("Erreur sur traitement comptabilisée dans les Echecs"));
  }
  verrouille(De(1, 10));
  EXPECT_THAT(refus([&] { return devient(entier, Mobile); }), testing::HasSubstr("inefficace sur le domaine"));
}

}  // namespace
