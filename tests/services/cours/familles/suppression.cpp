#include "tests/services/cours/banc_familles.h"

namespace {

struct SuppressionDeCours : BancFamilles {
  IResultat supprime(const TCardinalDynArray& cours, TypeDomaine semaines = kAnnee, TypeEnsembleEtatCours etats = {},
                     bool force = false) {
    return s.SupprimerTableau(cours, semaines, force, etats, OOT_ContinuerSiErreur);
  }
  bool refusee(Cardinal cours, TypeDomaine semaines = kAnnee, bool force = false) {
    return refus([&] {
             return supprime({cours}, semaines, {}, force);
           }).find("Erreur(s) lors de la suppression d'un article") != std::string::npos;
  }
};

TEST_F(SuppressionDeCours, AFamilyGoesWithAllThatHangsOnIt) {
  const Cardinal cours = fixe(De(1, 10), {ada, labos}, 0);
  memo(cours, "Blouse");
  base.DisponibiliteCours.Creer([&](auto& r) {
    r.NumeroArticle = cours;
    r.DomaineDisponibilite = kAnnee;
  });
  const Cardinal fils = pose(cours, 4, De(1, 4));
  base.Appel.Creer([&](TypeAppel& r) {
    r.NumeroCours = fils;
    r.Semaine = 2;
  });
  const Cardinal demande = base.DemandeReservation.Creer([&](auto& r) {
    r.NumeroDemandeur = ada;
    r.NumeroCours = cours;
    r.NumeroMatiere = base.Cours.Get(cours).NumeroMatiere;
    r.NumeroTypologie = base.Cours.Get(cours).NumeroTypologie;
  });
  EXPECT_EQ(supprime({cours}), nullptr);
  EXPECT_EQ(base.Cours.NombreArticles() + base.MemoCours.NombreArticles(), 0u);
  EXPECT_EQ(base.DemandeReservation.Get(demande).NumeroCours, 0u);
}

TEST_F(SuppressionDeCours, SomeWeeksOnlyAndNoneThatIsLocked) {
  const Cardinal cours = fixe(De(1, 10), {ada}, 0), pere = fixe(De(1, 10), {bob}, 0),
                 libre = mobile(8, De(3, 12), {un});
  pose(pere, 4, De(7, 10));
  verrouille(De(1, 2));
  EXPECT_EQ(supprime({cours, pere}), nullptr);
  EXPECT_EQ(supprime({libre}, De(7, 20)), nullptr);
  EXPECT_EQ(etat(cours), "Pose [1..2] en 0");
  EXPECT_EQ(presences(cours), "Ada[1..2]");
  EXPECT_EQ(etat(pere), "Pose [1..2] en 0");
  EXPECT_EQ(etat(libre), "APoser 4 dans [3..6]");
  EXPECT_TRUE(refusee(cours));
}

TEST_F(SuppressionDeCours, TheFatherFollowsHisSons) {
  const Cardinal pere = mobile(5, De(1, 10), {ada}), autre = fixe(De(1, 10), {bob}, 0);
  EXPECT_EQ(supprime({pose(pere, 0, De(1, 2))}), nullptr);
  EXPECT_EQ(etat(pere), "APoser 3 dans [1..10]");
  pose(autre, 4, De(1, 4));
  EXPECT_EQ(supprime(base.RelationParenteCours.ListeFils(autre)), nullptr);
  EXPECT_EQ(etat(autre), "supprimé");
}

TEST_F(SuppressionDeCours, ALockedSonHoldsHisFatherBackOrStaysAlone) {
  const Cardinal pere = fixe(De(1, 10), {ada}, 0), impose = pose(pere, 4, De(1, 4), Impose);
  EXPECT_TRUE(refusee(pere));
  const auto total = std::dynamic_pointer_cast<TResultatOperationTableau>(supprime({impose}));
  EXPECT_EQ(*total->GetEchecs().begin(), pere);
  EXPECT_EQ(supprime({pere}, kAnnee, {Impose}), nullptr);
  EXPECT_EQ(etat(pere), "Impose [1..4] en 4");
}

TEST_F(SuppressionDeCours, TheRightCanBeForced) {
  const Cardinal cours = fixe(De(1, 10), {ada}, 0);
  utilisateur.Refuses = {TypeDroit::SuppressionDeCours};
  EXPECT_TRUE(refusee(cours));
  EXPECT_EQ(supprime({cours}, kAnnee, {}, true), nullptr);
}

TEST_F(SuppressionDeCours, WhoeverMayDeleteNeedsNoOtherRightForWhatFollows) {
  const Cardinal pere = fixe(De(1, 10), {ada}, 0);
  const auto [dans, hors] = scinde(pere, De(1, 4));
  memo(hors, "Blouse");
  utilisateur.Refuses = {TypeDroit::ModificationDeCours};
  EXPECT_EQ(supprime({dans}), nullptr);
  EXPECT_EQ(etat(pere), "Pose [5..10] en 0");
  EXPECT_EQ(StrMemoCoursNumero(base, pere), "Blouse");
}

TEST_F(SuppressionDeCours, WhatIsDeletedStaysSoWhenItsFamilyCannotBeClosed) {
  const Cardinal pere = fixe(De(1, 10), {ada}, 0), fils = scinde(pere, De(1, 4)).first;
  echoueAChaqueEcriture([&] { return supprime({fils}); });
  EXPECT_FALSE(base.Cours.Existe(fils));
  EXPECT_TRUE(base.Cours.EstPere(pere));
  compacte(pere);
  EXPECT_EQ(base.Cours.Get(pere).ParenteCours, TypeParenteCours::CoursSimple);
  EXPECT_EQ(etat(pere), "Pose [5..10] en 0");
}

TEST_F(SuppressionDeCours, AnArrayThatIsStoppedStillClosesItsFamilies) {
  const Cardinal pere = fixe(De(1, 10), {ada}, 0), fils = pose(pere, 4, De(1, 4));
  EXPECT_THROW(s.SupprimerTableau({fils, 999}, kAnnee, false, {}, kAnnulerSiErreur), EResultat);
  EXPECT_EQ(base.Cours.Get(pere).ParenteCours, TypeParenteCours::CoursSimple);
  EXPECT_EQ(base.Cours.OperationUtilisateur(), TO_OperationNulle);
}

}  // namespace
