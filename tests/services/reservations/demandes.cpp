#include "services/interfaces/planning/demande_reservation.h"
#include "services/interfaces/planning/temps.h"
#include "tests/services/cours/banc_proprietes.h"

namespace {

struct Reservations : BancProprietes {
  IResultat demandePar(TypeDemandeurDemandeReservation genre, Cardinal qui, const TCardinalDynArray& ressources,
                       Cardinal place = 4) {
    return demandes.Creer(genre, qui, 2, De(3, 4), 0, 0, 0, P1, 0, 25, place, eld_Libre, ressources, {}, {}, "Examen",
                          cours, demande);
  }
  IResultat passeA(TypeEtatDemandeReservation etatVoulu, Cardinal professeur = 0, bool avecLeCours = true) {
    return demandes.ModifierEtatDemandeTableau({demande}, etatVoulu, professeur, avecLeCours, problemes,
                                               kAnnulerSiErreur);
  }
  const TypeDemandeReservation& article() const { return base.DemandeReservation.Get(demande); }
  std::size_t protections() const { return base.ProtectionCours.NumerosArticlesDeCoursNumero(cours).size(); }

  IServiceDemandeReservation& demandes = service<IServiceDemandeReservation>();
  const Cardinal amphi = ressource(TypeGenreRessource::Salle, "Amphi");
  Cardinal cours = 0, demande = 0;
  Integer problemes = 0;
};

TEST_F(Reservations, ATeacherHoldsHisPlaceAndGetsTheRoomWhenSomebodyAgrees) {
  demandePar(ddrProfesseur, ada, {ada, amphi});
  EXPECT_EQ(etat(cours), "Impose [3..4] en 4");
  EXPECT_EQ(presences(cours), "Ada[3..4]");
  EXPECT_EQ(base.Cours.Get(cours).EffectifCours, 25u);
  EXPECT_EQ(protections(), base.CopieGroupeUtilisateur.NombreArticles());

  connecte(lui);
  EXPECT_REFUS(passeA(tdrDemandeValidee), kEchec);
  EXPECT_EQ(demandes.CopierSallesDemandeReservationDansCoursAssocie({demande}, kAnnulerSiErreur), nullptr);
  passeA(tdrDemandeValidee);
  EXPECT_EQ(presences(cours), "Ada[3..4] Amphi[3..4]");
  EXPECT_EQ(std::tuple(article().NumeroCours, article().TraiteePar), std::tuple(0, lui));
  EXPECT_EQ(base.Cours.Get(cours).Proprietaire, lui);
  EXPECT_EQ(base.DemandeReservationRessource.NumerosArticlesDeRessourceNumero(amphi).size(), 2u);
  EXPECT_EQ(passeA(tdrDemandeValidee), nullptr);
  EXPECT_REFUS(passeA(tdrDemandeRefusee), kEchec);
}

TEST_F(Reservations, OnlyItsAuthorCancelsAndOnlyARecipientRefuses) {
  demandePar(ddrProfesseur, ada, {ada, amphi});
  EXPECT_REFUS(passeA(tdrDemandeAttente), kContexte);
  EXPECT_REFUS(passeA(tdrDemandeAnnulee, bob), kEchec);
  verrouille(De(3, 4));
  EXPECT_REFUS(passeA(tdrDemandeAnnulee, ada), kEchec);
  verrouille({});
  passeA(tdrDemandeAnnulee, ada);
  EXPECT_EQ(etat(cours), "supprimé");

  demandePar(ddrProfesseur, ada, {ada, amphi});
  connecte(copieDe("Autre", 93, groupeDe("Nouveaux", 94)));
  EXPECT_REFUS(passeA(tdrDemandeRefusee), kEchec);
  passeA(tdrDemandeAnnulee, ada);  // the course is protected against him
  EXPECT_EQ(problemes, 1);
  EXPECT_EQ(etat(cours), "Impose [3..4] en 4");
}

TEST_F(Reservations, WrongRequestsLeaveNothing) {
  EXPECT_REFUS(demandePar(ddrProfesseur, un, {amphi}), kContexte);
  EXPECT_REFUS(demandePar(ddrProfesseur, ada, {}), kContexte);
  EXPECT_REFUS(demandePar(ddrProfesseur, ada, {ada}, nulle + 1), kContexte);
  utilisateur.Refuses = {TypeDroit::AutoriserCreationDemandeReservation};
  EXPECT_REFUS(demandePar(ddrUtilisateur, moi, {amphi}), kDroits);
  verrouille(De(1, 4));
  EXPECT_REFUS(demandePar(ddrProfesseur, ada, {ada}), kEchec);
}

TEST_F(Reservations, TheRequestOutlivesAFailureOfItsCourse) {
  utilisateur.Refuses = {TypeDroit::CreationDeCours};
  EXPECT_ANY_THROW(demandePar(ddrUtilisateur, moi, {}));
  utilisateur.Refuses = {};
  demandes.CreerCoursTableau({demande}, dest, kAnnulerSiErreur);
  EXPECT_EQ(dest, TCardinalDynArray{article().NumeroCours});
  EXPECT_REFUS(demandes.CreerCoursTableau({demande}, dest, kAnnulerSiErreur), kEchec);
}

TEST_F(Reservations, ATakenPlaceLeavesTheCourseOutOfTheGrid) {
  fixe(De(4, 4), {ada}, 4);
  demandePar(ddrProfesseur, ada, {ada, amphi});
  EXPECT_EQ(etat(cours), "APoser [3..4]");
}

TEST_F(Reservations, TheRequestOfAUserFollowsItsCourse) {
  demandePar(ddrUtilisateur, moi, {ada, amphi});
  EXPECT_EQ(etat(cours) + presences(cours), "APoser [3..4]Ada[3..4] Amphi[3..4]");
  const auto place = [&](Cardinal ou) {
    Cardinal pose = 0;
    s.ModifierPlaceSurDomaine(cours, pose, ou, Pose, kAnnee, true, true, false, {Impose}, kAnnee);
  };
  place(10);
  s.ModifierDureeTableau({cours}, 3, true, false, kAnnee, dest, kAnnulerSiErreur);
  s.VerrouillerTableau({fixe(De(3, 3), {ada}, 0)}, kAnnulerSiErreur);
  place(0);  // refused in silence
  EXPECT_EQ(std::pair(article().Place, article().DureeDemande), std::pair(9u, 3u));
  EXPECT_REFUS(demandes.ModifierPlace(demande, nulle), kContexte);
}

TEST_F(Reservations, TheRequestFollowsWhatIsLeftOfACourseThatWasSplit) {
  demandePar(ddrUtilisateur, moi, {ada});
  pose(cours, 4, De(3, 4));
  s.ModifierDureeTableau({pose(cours, 8, De(4, 4))}, 3, false, false, kAnnee, dest, kAnnulerSiErreur);
  ASSERT_TRUE(base.Cours.EstPere(cours));
  s.SupprimerTableau({cours}, De(3, 3), false, {}, kAnnulerSiErreur);
  ASSERT_EQ(etat(cours), "Pose [4] en 8");
  EXPECT_EQ(std::tuple(article().DomaineDemande, article().Place, article().DureeDemande), std::tuple(De(4, 4), 8, 3));
}

TEST_F(Reservations, RecipientsHandItOnInTheirOwnName) {
  demandePar(ddrProfesseur, ada, {ada, amphi});
  const TCardinalDynArray groupes = base.CopieGroupeUtilisateur.NumerosArticles();
  const auto ajoute = [&](Cardinal auteur) {
    return demandes.AjouterDemandeReservationDestinatairesTableau({demande}, {lui}, {}, auteur, kAnnulerSiErreur);
  };
  const auto enleve = [&](const TCardinalDynArray& utilisateurs) {
    return demandes.SupprimerDemandeReservationDestinatairesTableau({demande}, utilisateurs, groupes, moi,
                                                                    kAnnulerSiErreur);
  };
  EXPECT_REFUS(ajoute(lui), kDroits);
  ajoute(moi);
  EXPECT_REFUS(enleve({lui}), kEchec);
  enleve({});
  EXPECT_EQ(protections(), 1u);
  EXPECT_EQ(article().TransfererPar, moi);
  EXPECT_REFUS(ajoute(moi), kEchec);

  for (const char* motif : {"Absent", "<<CHAINEAREMPLACER>>, <<CHAINEAREMPLACER>>"}) {
    demandes.ModifierMotifTransfertTableau({demande}, motif, kAnnulerSiErreur);
  }
  EXPECT_EQ(article().MotifTransfert, "Absent, Absent");
  EXPECT_NE(demandes.ModifierMotifTransfertTableau(TCardinalDynArray(18, demande),
                                                   "<<CHAINEAREMPLACER>><<CHAINEAREMPLACER>>", OOT_ContinuerSiErreur),
            nullptr);
  EXPECT_LT(article().MotifTransfert.size(), 100'000u);
}

TEST_F(Reservations, OneThatWaitsIsDeletedOnlyByForceAsWhenTheYearChanges) {
  demandePar(ddrProfesseur, ada, {ada, amphi});
  EXPECT_REFUS(demandes.SupprimerTableau({demande}, false, kAnnulerSiErreur), kEchec);
  utilisateur.Administrateur = false;
  EXPECT_REFUS(demandes.SupprimerTableau({demande}, false, kAnnulerSiErreur), kDroits);
  verrouille(De(1, 2));
  service<IServiceParametresTemps>().ModifierPremiereDate(base.ParametresTemps->PremiereDate);
  EXPECT_EQ(base.DemandeReservation.NombreArticles() + base.DemandeReservationRessource.NombreArticles(), 0u);
  EXPECT_TRUE(base.ParametresTemps->DomaineVerrouillage.EstVide());
  EXPECT_TRUE(base.Cours.Existe(cours));
}

TEST_F(Reservations, NeitherWhoAsksNorWhoAgreesNeedsTheRightToChangeCourses) {
  utilisateur.Refuses = {TypeDroit::ModificationDeCours};
  const Cardinal typologie = base.TypologieCours.NumeroArticleDeNom("TD"), site = base.Site.FNumeroSitePrincipal;
  EXPECT_NO_THROW(demandes.Creer(ddrUtilisateur, moi, 2, De(3, 4), 0, site, 0, P1, typologie, 25, 4, eld_Libre,
                                 {ada, amphi}, {}, {}, "", cours, demande));
  ASSERT_EQ(presences(article().NumeroCours), "Ada[3..4] Amphi[3..4]");
  utilisateur.Refuses = {};
  pose(cours, 4, kAnnee, Pose);
  utilisateur.Refuses = {TypeDroit::ModificationDeCours};
  EXPECT_EQ(passeA(tdrDemandeValidee), nullptr);
}

TEST_F(Reservations, ARequestWhoseCourseBecameASonCanStillBeHandedOn) {
  demandePar(ddrProfesseur, ada, {ada, amphi});
  const Cardinal autre = fixe(De(5, 6), {ada}, 8);
  base.Cours.Modifier(autre, [&](TypeCours& r) { r.NumeroMatiere = base.Cours.Get(cours).NumeroMatiere; });
  s.ModifierProtection(autre, TypeProtectionAcces::AccesProtege, moi);
  Cardinal pere = 0;
  s.RegrouperCoursSimpleDansCoursPere({cours, autre}, true, false, false, pere);
  ASSERT_TRUE(base.Cours.EstFils(article().NumeroCours));
  EXPECT_EQ(demandes.AjouterDemandeReservationDestinatairesTableau({demande}, {lui}, {}, moi, OOT_ContinuerSiErreur),
            nullptr);
}

}  // namespace
