#include "tests/services/cours/banc_familles.h"

namespace {

struct PoseDeCours : BancFamilles {};

TEST_F(PoseDeCours, OnSomeWeeksItSplitsAndOnTheRestItMergesAgain) {
  const Cardinal cours = fixe(De(5, 14), {ada});
  const TypeResultatPose debut = pose(cours, {Pose, 4, De(1, 8)});
  EXPECT_EQ(debut.NumCours, cours);
  EXPECT_EQ(etat(debut.NumCoursDansFraction), "Pose [5..8] en 4");
  EXPECT_EQ(etat(debut.NumCoursHorsFraction), "APoser [9..14]");
  EXPECT_EQ(pose(debut.NumCoursHorsFraction, 4, kAnnee), cours);
  EXPECT_EQ(etat(cours), "Pose [5..14] en 4");
  pose(cours, nulle, De(7, 7), APoser);
  EXPECT_EQ(etat(cours), "APoser [7] + Pose [5..6,8..14] en 4");
}

TEST_F(PoseDeCours, AMobileCourseNeverGainsOrLosesASession) {
  const Cardinal cours = mobile(4, De(1, 10), {ada});
  EXPECT_EQ(etat(pose(cours, 0, De(1, 6))), "Pose [1..4] en 0 dans [1..10]");
  verrouille(De(1, 3));
  pose(cours, 6, De(7, 9));
  EXPECT_EQ(etat(cours), "Pose [1..3] en 0 dans [1..6,8..10] + Pose [7] en 6 dans [4..10]");
  const Cardinal close = base.RelationParenteCours.ListeFils(cours).front();
  EXPECT_FALSE(pose(close, {Pose, 8, De(9, 9)}).Pose);
}

TEST_F(PoseDeCours, ThoseInTheWayLeaveOnlyWhenAskedAndOnlyInThoseWeeks) {
  const Cardinal genant = fixe(De(1, 10), {ada}, 1), cours = fixe(De(3, 4), {ada});
  EXPECT_FALSE(pose(cours, {Pose, 0, kAnnee}).Pose);

  change(genant, [](TypeCours& r) { r.Etat = Impose; });
  DemandeDePose force{.Etat = Pose, .DomaineChoisi = kAnnee, .DeposerGenants = true};
  EXPECT_FALSE(pose(cours, force).Pose);
  c.ModePlacementManuel = true;
  force.EtatsVerrouilles = {Impose};
  EXPECT_FALSE(pose(cours, force).Pose);
  force.EtatsVerrouilles = {};
  EXPECT_TRUE(pose(cours, force).Pose);
  EXPECT_EQ(etat(genant), "APoser [3..4] + Impose [1..2,5..10] en 1");
}

TEST_F(PoseDeCours, WhereItDoesNotFitNothingChanges) {
  const Cardinal simple = fixe(De(1, 10), {ada}, 0), pere = fixe(De(1, 10), {bob}, 0);
  pose(pere, 4, De(1, 4));
  const Octets avant = image();
  for (const Cardinal cours : {simple, pere}) {
    for (const Cardinal place : {base.ParametresTemps->PlacesParJour - 1, nulle, ~0u}) {
      EXPECT_FALSE(pose(cours, {.Etat = Pose, .Place = place, .DomaineChoisi = kAnnee, .DeposerGenants = true}).Pose);
    }
  }
  EXPECT_TRUE(image() == avant);
}

TEST_F(PoseDeCours, AFatherWhoIsRefusedKeepsHisSonsWhereTheyWere) {
  const Cardinal pere = fixe(De(1, 10), {ada}, 0);
  pose(pere, 4, De(1, 4));
  pose(fixe(De(1, 10), {ada}), 8, kAnnee, Impose);
  const Octets avant = image();
  EXPECT_FALSE(pose(pere, {.Etat = Pose, .Place = 8, .DomaineChoisi = kAnnee, .DeposerGenants = true}).Pose);
  EXPECT_TRUE(image() == avant) << etat(pere);
}

TEST_F(PoseDeCours, WithoutForceEachSonIsCheckedForAsLongAsItLasts) {
  const Cardinal pere = fixe(De(1, 10), {ada}, 0);
  TCardinalDynArray durees;
  s.ModifierDureeTableau({pere}, 3, false, false, De(5, 10), durees, kAnnulerSiErreur);
  const auto place = [&](Cardinal ou) {
    Cardinal cours = 0;
    return s.ModifierPlaceSurDomaine(pere, cours, ou, Pose, kAnnee, false, false, false, {Impose}, kAnnee);
  };
  fixe(De(5, 5), {ada}, 10);
  s.AjouterDisponibilite(pere, 14, 14, De(5, 5), GRDisponibilite);
  for (const Cardinal trop : {8u, 12u}) {
    EXPECT_EQ(refus([&] { return place(trop); }), "Erreur sur traitement comptabilisée dans les Echecs") << trop;
  }
  fixe(De(1, 4), {ada}, 18);
  place(15);
  EXPECT_EQ(etat(pere), "Pose [1..4] en 15 + Pose [5..10] en 15");
}

TEST_F(PoseDeCours, AFatherIsPlacedThroughHisSons) {
  const Cardinal pere = fixe(De(1, 10), {ada}, 0), libre = mobile(5, De(1, 10), {bob});
  pose(pere, 4, De(1, 4));
  EXPECT_EQ(etat(pose(pere, 8, kAnnee)), "Pose [1..10] en 8");
  pose(libre, 0, De(1, 2));
  EXPECT_EQ(etat(pose(libre, 8, De(4, 10))), "Pose [4..8] en 8 dans [1..10]");
}

}  // namespace
