#include "tests/services/cours/banc_proprietes.h"

namespace {

struct PlacementDeCours : BancProprietes {
  enum Force { Aucune, Bleu, Rouge };
  IResultat place(Cardinal ou, Force force = Aucune, TypeDomaine semaines = De(1, 10), TypeEtatCours voulu = Pose) {
    Cardinal place = 0;
    return s.ModifierPlaceSurDomaine(cours, place, ou, voulu, semaines, force == Bleu, force == Rouge, false, {Impose},
                                     kAnnee);
  }

  const Cardinal cours = fixe(De(1, 10), {ada});
};

TEST_F(PlacementDeCours, EachForceOvercomesMore) {
  const Cardinal genant = fixe(De(5, 5), {ada}, 8);
  s.AjouterDisponibilite(cours, 0, 1, kAnnee, GRDisponibilite);
  EXPECT_REFUS(place(0), kEchec);
  place(0, Bleu);
  EXPECT_EQ(etat(cours), "Pose [1..10] en 0");
  EXPECT_REFUS(place(8, Bleu), kEchec);
  place(8, Aucune, De(1, 4));
  EXPECT_EQ(etat(cours), "Pose [1..4] en 8 + Pose [5..10] en 0");
  place(8, Rouge);
  EXPECT_EQ(etat(cours), "Pose [1..10] en 8");
  EXPECT_EQ(etat(genant), "APoser [5]");
}

TEST_F(PlacementDeCours, NoForceLeavesTheGridOrTheDay) {
  EXPECT_REFUS(place(nulle, Rouge), kContexte);
  EXPECT_REFUS(place(19, Rouge), kContexte);
  place(18);
  place(7, Rouge, kAnnee, APoser);
  EXPECT_EQ(base.Cours.Get(cours).Place, nulle);
}

TEST_F(PlacementDeCours, ALockedCourseStaysLockedAndInTheGrid) {
  place(0);
  const Cardinal libre = fixe(De(1, 2), {bob});
  EXPECT_THAT(TexteComplet(s.VerrouillerTableau({libre, cours}, OOT_ContinuerSiErreur)),
              testing::HasSubstr("Modification impossible"));
  place(2);
  s.DepositionnerTableau({cours}, {Impose}, kAnnee, dest, kAnnulerSiErreur);
  EXPECT_EQ(etat(cours), "Impose [1..10] en 2");
  s.DeverrouillerTableau({cours}, kAnnulerSiErreur);
  EXPECT_EQ(etat(cours), "Pose [1..10] en 2");
}

TEST_F(PlacementDeCours, SonsThatLeaveTheGridAreOneCourseAgain) {
  place(0);
  EXPECT_REFUS(s.DepositionnerTableau({cours}, {}, De(11, 12), dest, kAnnulerSiErreur), kHorsDomaine);
  s.DepositionnerTableau({cours}, {}, De(1, 2), dest, kAnnulerSiErreur);
  EXPECT_EQ(etat(dest.at(0)), "APoser [1..2]");
  pose(dest.at(0), 4, De(1, 2));
  s.DepositionnerTableau(fils(cours), {}, kAnnee, dest, kAnnulerSiErreur);
  EXPECT_EQ(dest, TCardinalDynArray{cours});
  EXPECT_EQ(etat(cours), "APoser [1..10]");
}

TEST_F(PlacementDeCours, ResourcesRememberWhatMovedOrLeftTheGrid) {
  base.ParametresConfiguration.Modifier([](auto& v) { v.SuiviModificationPageHTML = true; });
  place(0, Aucune, De(1, 4));  // a father who is not placed as a whole
  for (const TypeEtatCours voulu : {Pose, APoser}) {
    base.Ressource.Modifier(ada, [](auto& r) { r.DomaineModifie = {}; });
    place(4, Aucune, De(1, 4), voulu);
    EXPECT_TRUE(base.Ressource.Get(ada).DomaineModifie.Contient(De(1, 4))) << etat(cours);
  }
}

TEST_F(PlacementDeCours, AStoppedArrayStillMergesWhatItDid) {
  place(0, Aucune, De(1, 4));
  EXPECT_ANY_THROW(s.DepositionnerTableau({cours, 999}, {}, kAnnee, dest, kAnnulerSiErreur));
  EXPECT_EQ(etat(cours), "APoser [1..10]");
}

TEST_F(PlacementDeCours, OnlyWhatIsNotPlacedCanBeSetAside) {
  s.RendreNonPlacableTableau({cours}, dest, kAnnulerSiErreur);
  EXPECT_EQ(etat(cours), "NonPlacable [1..10]");
  s.RendrePlacableTableau({cours}, dest, kAnnulerSiErreur);
  place(0, Aucune, De(1, 4));
  EXPECT_REFUS(s.RendreNonPlacableTableau({cours}, dest, kAnnulerSiErreur), "Modification impossible");
}

}  // namespace
