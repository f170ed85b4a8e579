#include "tests/services/cours/banc_proprietes.h"

namespace {

struct CreationDeCours : BancProprietes {
  IResultat cree(Cardinal duree, const TCardinalDynArray& ressources, Integer semaines = 10,
                 TypeOptionsOrdreCours options = {}) {
    return s.Creer(base.Matiere.FNumeroArticleVide, duree, ressources, std::vector(ressources.size(), kAnnee), true,
                   De(1, 10), De(1, 10), semaines, false, false, options, numero);
  }
  Cardinal duplique(Cardinal cours, TypeDomaine semaines) {
    EXPECT_EQ(s.DupliquerTableau({cours}, semaines, dest, kAnnulerSiErreur), nullptr);
    return dest.at(0);
  }

  Cardinal numero = 0;
};

TEST_F(CreationDeCours, ItWaitsToBePlacedAndBelongsToItsAuthor) {
  cree(2, {ada, un});
  EXPECT_EQ(etat(numero), "APoser [1..10]");
  EXPECT_EQ(presences(numero), "Ada[1..10] Un[1..10]");
  EXPECT_EQ(base.Cours.Get(numero).Proprietaire, moi);
  EXPECT_EQ(cree(2, {}, 10, {OOC_AutoriserCoursSansRessource}), nullptr);
}

TEST_F(CreationDeCours, WhatWouldBeInconsistentIsTakenBack) {
  EXPECT_REFUS(cree(2, {}), kContexte);
  EXPECT_REFUS(cree(0, {ada}), kContexte);
  EXPECT_REFUS(cree(21, {ada}), kContexte);
  EXPECT_REFUS(cree(2, {ada}, 9), kContexte);
  EXPECT_REFUS(cree(2, {ada}, -1), kContexte);
  EXPECT_REFUS(cree(2, {ada, ada}), kContexte);
  utilisateur.Refuses = {TypeDroit::CreationDeCours};
  EXPECT_REFUS(cree(2, {ada}), kDroits);
}

TEST_F(CreationDeCours, ACopyKeepsToTheWeeksAskedForAndIsNotPlaced) {
  const Cardinal cours = fixe(De(1, 10), {ada, labos, labos}, 4);
  memo(cours, "Blouse");
  s.AjouterDisponibilite(cours, 3, 5, De(1, 1), GRVoeu);
  const Cardinal double_ = duplique(cours, De(8, 20));
  EXPECT_EQ(etat(double_), "APoser [8..10]");
  EXPECT_EQ(presences(double_), "Ada[8..10] Labos[8..10] Labos[8..10]");
  EXPECT_EQ(StrMemoCoursNumero(base, double_), "Blouse");
  const Cardinal voeu = base.DisponibiliteCours.NumerosArticlesDArticleNumero(double_).at(0);
  EXPECT_EQ(base.DisponibiliteCours.Get(voeu).DomaineDisponibilite, kAnnee);
  EXPECT_EQ(duplique(cours, De(11, 20)), 0u);
  EXPECT_EQ(etat(duplique(mobile(5, De(1, 10), {ada}), De(8, 20))), "APoser 3 dans [8..10]");
}

TEST_F(CreationDeCours, AFatherIsCopiedWithTheSonsThatDiffer) {
  const Cardinal pere = fixe(De(1, 10), {ada}, 4);
  s.ModifierMemoTableau({pere}, "Examen", De(9, 10), dest, kAnnulerSiErreur);
  EXPECT_EQ(etat(duplique(pere, De(5, 20))), "APoser [5..8] + APoser [9..10]");
  EXPECT_EQ(etat(duplique(pere, De(1, 3))), "APoser [1..3]");
  EXPECT_FALSE(base.Cours.EstFils(duplique(fils(pere).at(0), kAnnee)));

  const Cardinal flottant = mobile(5, De(1, 10), {bob});
  pose(flottant, 8, De(1, 2));
  EXPECT_EQ(etat(duplique(flottant, De(2, 10))), "APoser 4 dans [2..10]");
}

TEST_F(CreationDeCours, TheFormerOwnerKeepsHisAccessToTheCopy) {
  const Cardinal cours = fixe(De(1, 10), {ada});
  s.ModifierProtection(cours, TypeProtectionAcces::AccesProtege, lui);
  EXPECT_TRUE(base.ProtectionCours.NumerosArticlesDeCoursNumero(duplique(cours, kAnnee)).empty());
  s.CreerProtection(cours, TypeGenreAdministre::User, moi);
  const TCardinalDynArray admis = base.ProtectionCours.NumerosArticlesDeCoursNumero(duplique(cours, kAnnee));
  ASSERT_EQ(admis.size(), 1u);
  EXPECT_EQ(base.ProtectionCours.Get(admis[0]).Administre.NumeroAdministre, lui);
}

}  // namespace
