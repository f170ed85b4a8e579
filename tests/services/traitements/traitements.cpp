#include "services/traitements/traitements.h"

#include "tests/services/cours/banc_proprietes.h"

namespace {

using Traitements = BancProprietes;

TEST_F(Traitements, AnErrorThrownOrAnsweredIsFalse) {
  const Cardinal matiere = base.Matiere.FNumeroArticleVide;
  EXPECT_EQ(TraitementCreerCoursRessources(base, matiere, 0, std::array{ada}, De(1, 4), true), 0u);
  const Cardinal cours = TraitementCreerCoursRessources(base, matiere, 2, std::array{ada, un}, De(1, 4), true);
  EXPECT_EQ(presences(cours), "Ada[1..4] Un[1..4]");
  Cardinal dans = 0, hors = 0;
  EXPECT_FALSE(TraitementFractionnerCours(base, cours, kAnnee, 4, dans, hors));
  EXPECT_TRUE(TraitementFractionnerCours(base, cours, De(1, 2), 2, dans, hors));
  EXPECT_EQ(TraitementCompacterCours(base, dans), cours);
  EXPECT_EQ(TraitementCompacterCours(base, 999), 999u);
  pose(cours, 0, kAnnee, Impose);
  EXPECT_FALSE(TraitementSupprimerCours(base, cours, kAnnee, {Impose}));
  EXPECT_TRUE(TSites::SetMaxChangements(copie, TypeGenreRessource::TD, 3));
  EXPECT_EQ(base.ParametresSite->MaxChangementEleves, 3);
}

TEST_F(Traitements, PlacesBecomeRunsThatReplaceTheOldOnes) {
  const Cardinal cours = fixe(De(1, 4), {ada});
  s.AjouterDisponibilite(cours, 50, 60, kAnnee, GRVoeu);
  EXPECT_TRUE(EnregistrerDisponibilitesCours(base, cours, {true, true, false, true}, GRVoeu, kAnnee));
  EXPECT_THAT(base.DisponibiliteCours.FIndexParNumeroArticleEtGenre.Extraire(&TypeDisponibilite::PlaceFin, cours),
              testing::UnorderedElementsAre(1, 3));
}

}  // namespace
