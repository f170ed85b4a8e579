/*
 * Exercises the teacher and status services: passwords, order of checks, text messages, subjects
 * taught, and the way a yearly service is split into three parts and spread over weeks. Most cases
 * act on one teacher, Martin, and read him again through lue after each change. Statuses supply
 * the proportions of the split, so they are created before being given to him. The last cases
 * cover what becomes of teachers when their status is deleted, and the weeks to which a status
 * applies.
 */
#include "services/interfaces/parametres/configuration.h"
#include "services/parametres/ecriture_publication.h"
#include "tests/services/ressources/banc_ressources.h"

namespace {

struct ServiceProfesseur : BancRessources {
  // Takes the total, the first and the third part; the second is what remains, so 1000, 600 and
  // 100 leave 300. The number is returned because sortie is reused by later creations.
  Cardinal statut(const std::string& nom, Integer quotite, Integer t1, Integer t3) {
    statuts.Creer(nom, quotite, t1, t3, sortie);
    return sortie;
  }
  std::array<Integer, 3> parts() const { return {lue(martin).QuotiteT1, lue(martin).QuotiteT2, lue(martin).QuotiteT3}; }
  // Weeks index the array directly, without subtracting 1.
  Integer enSemaine(Cardinal semaine) const {
    return base.QuotitesProfesseur.Get(base.QuotitesProfesseur.NumeroArticleDeProfesseurNumero(martin))
        .Quotites[semaine];
  }

  IServiceStatutProfesseur& statuts = service<IServiceStatutProfesseur>();
  const Cardinal martin = cree(Professeur, "Martin");
  const TCardinalDynArray seul = {martin};
};

TEST_F(ServiceProfesseur, PasswordsAreAsLongAsTheSettingAsks) {
  // Six accented letters and five digits make 11 characters but 17 bytes in UTF-8. The refusal at
  // 11 and the acceptance at 12 show that characters are counted.
  const std::string onze = "éééééé12345";
  EXPECT_EQ(refuse(professeurs.ModifierMotDePasse, martin, onze), "Modification impossible");
  distant<IServiceProfesseur>().ModifierMotDePasse(martin, onze + "6");
  EXPECT_EQ(copie.Ressource.Get(martin).MotDePasse, onze + "6");
  EXPECT_TRUE(THttpParametres::SetLongueurMotDePasseProfesseur(copie, 11));
  // The setter tells whether it changed something, so giving the same length again returns false.
  EXPECT_FALSE(THttpParametres::SetLongueurMotDePasseProfesseur(copie, 11));
  EXPECT_EQ(refuse(professeurs.ModifierMotDePasse, martin, onze), "");

  professeurs.GenererAutomatiquementMotDePasseTableau(seul, 8, kAnnulerSiErreur);
  // Generated passwords avoid the digits 0 and 1.
  EXPECT_THAT(lue(martin).MotDePasse, testing::MatchesRegex("[A-Za-z2-9]{8}"));
  for (const Cardinal longueur : {0u, 256u}) {
    EXPECT_THAT(refuse(professeurs.GenererAutomatiquementMotDePasseTableau, seul, longueur, kAnnulerSiErreur),
                testing::HasSubstr(kHorsContexte));
  }
}

TEST_F(ServiceProfesseur, ChecksComeInTheirOrder) {
  EXPECT_EQ(refuse(professeurs.ModifierJoursParAnMaximum, martin, 364), "");
  EXPECT_EQ(refuse(professeurs.ModifierJoursParAnMaximum, 999u, 365), kHorsContexte);
  EXPECT_EQ(refuse(professeurs.ModifierDemiJoursParSemaineMaximum, martin, 13), kHorsContexte);
  // The number exists but belongs to a room, which the teacher service rejects.
  EXPECT_EQ(refuse(professeurs.ModifierEmail, cree(Salle, "B1"), "x"), kHorsContexte);
  EXPECT_THAT(refuse(professeurs.ModifierVille, martin, 999u), testing::HasSubstr("inexistant"));
  EXPECT_THAT(refuse(professeurs.ModifierCivilite, martin, 0u), testing::HasSubstr("inexistant"));
  professeurs.Creer("", "Martin", "Luc", 0, sortie);
  // Another Martin is already called Luc: name and first name together must stay unique.
  EXPECT_EQ(refuse(professeurs.ModifierPrenom, martin, "Luc"), kDejaLa);
  utilisateur.Refuses = {TypeDroit::ModificationDeProf};
  // The same arguments were refused above as out of context. Without the right, that refusal comes
  // first.
  EXPECT_EQ(refuse(professeurs.ModifierJoursParAnMaximum, 999u, 365), kSansLeDroit);
}

TEST_F(ServiceProfesseur, SMSNeedAMobileNumber) {
  EXPECT_EQ(TexteComplet(professeurs.ModifierReceptionSMS(martin, true)), RS_SMSInterditSansNumeroTelephone());
  // The number has to be stored before reception is requested again. The dialling code is given
  // with a plus sign and kept without it.
  professeurs.ModifierTelephonePortable(martin, "612345678"),
      professeurs.ModifierTelephonePortableIndicatif(martin, "+32");
  professeurs.ModifierReceptionSMS(martin, true);
  EXPECT_TRUE(lue(martin).AvecReceptionSMS);
  EXPECT_EQ(lue(martin).Telephone.Portable.Indicatif, "32");
}

TEST_F(ServiceProfesseur, HeGetsTheSubjectsOfHisCoursesThatHeLacks) {
  const TCardinalDynArray deux = {matiere("Droit"), matiere("Gestion")};
  for (const Cardinal m : deux) base.Cours.Modifier(cours(m, 1, seul), [&](TypeCours& c) { c.NumeroMatiere = m; });
  // He already has the first subject, so the assignment must add the second without listing the
  // first twice.
  ressources.AjouterMatiere(martin, deux[0], Professeur, sortie, 0);
  EXPECT_EQ(professeurs.AffecterMatieresEnseignees(seul, OOT_ContinuerSiErreur), nullptr);
  EXPECT_EQ(base.RelationRessourceMatiere.NumerosMatieresDeRessourceNumero(martin), deux);
}

TEST_F(ServiceProfesseur, AServiceIsSplitAsTheStatusSays) {
  service<IServiceParametresStatutProfesseur>().ModifierT3MinParDefaut(100);
  // The status sets the proportions 600, 300 and 100.
  professeurs.ModifierStatut(martin, statut("Vacataire", 1000, 600, 100), false);
  professeurs.ModifierQuotiteService(martin, 500);
  // Of 500, the shares of 60, 30 and 10 percent give 300, 150 and 50.
  EXPECT_THAT(parts(), testing::ElementsAre(300, 150, 50));
  professeurs.ModifierQuotiteT1(martin, 200);
  // The second part stays at half of the first, as 300 is to 600, and the third takes the rest:
  // 500 - 200 - 100.
  EXPECT_THAT(parts(), testing::ElementsAre(200, 100, 200));
  professeurs.ModifierQuotiteT3(martin, 350);
  // With the third part fixed, the remaining 150 is shared two to one between the others.
  EXPECT_THAT(parts(), testing::ElementsAre(100, 50, 350));
  for (const Integer faux : {-1, 50'000'001}) {
    EXPECT_EQ(refuse(professeurs.ModifierQuotiteService, martin, faux), kHorsContexte);
  }
  EXPECT_EQ(refuse(professeurs.ModifierQuotiteT3, martin, INT32_MIN), kHorsContexte);
}

TEST_F(ServiceProfesseur, AServiceIsSpreadOverTheWeeksThatHeWorks) {
  professeurs.ModifierQuotiteService(martin, 520);
  // 520 spread evenly over 52 weeks.
  EXPECT_EQ(enSemaine(52), 10);
  // A week put at zero beforehand is still at zero after the new spread.
  professeurs.ModifierQuotiteHebdomadaire(martin, 0, TypeDomaine::Semaine(52));
  service<IServiceParametresConfiguration>().ModifierActivationCFA(true);
  professeurs.AffecterQuotites(martin, 0);
  EXPECT_THAT((std::array{enSemaine(51), enSemaine(52)}), testing::ElementsAre(12, 0));

  professeurs.EnleverQuotites(martin);
  // The first removal deleted the weekly record itself, so there is nothing left to remove.
  EXPECT_THAT(refuse(professeurs.EnleverQuotites, martin), testing::HasSubstr("inexistant"));
  // With true, the service becomes the 1000 of the status instead of 520, and a weekly record
  // exists again.
  professeurs.ModifierStatut(martin, statut("Vacataire", 1000, 600, 100), true);
  EXPECT_THAT((std::array{enSemaine(41), enSemaine(42), lue(martin).QuotiteService}),
              testing::ElementsAre(3500, 0, 1000));
}

TEST_F(ServiceProfesseur, ADeletedStatusLeavesItsTeachersToTheNearestOther) {
  // Takes the default role from the initial status so that it can be given to the one about to be
  // deleted.
  statuts.ModifierDefaut(base.StatutProfesseur.NumeroDefaut(), false);
  // The two differ by one unit of the total, which makes the second the nearest replacement.
  const Cardinal exact = statut("Exact", 1500, 1000, 0), proche = statut("Proche", 1501, 1000, 0);
  statuts.ModifierDefaut(exact, true), professeurs.ModifierStatut(martin, exact, false);
  // The empty teacher record bears the status as well, so the deletion meets it along with Martin.
  base.Ressource.Modifier(base.Ressource.GetNumeroArticleVide(Professeur), [&](auto& r) { r.NumeroStatut = exact; });
  // Deleting a status in use changes teachers, so it also needs the right to modify them.
  utilisateur.Refuses = {TypeDroit::ModificationDeProf};
  EXPECT_EQ(refuse(statuts.Supprimer, exact), kSansLeDroit);
  utilisateur.Refuses = {};
  statuts.Supprimer(exact);
  EXPECT_EQ(lue(martin).NumeroStatut, proche);
  // The default role passes to the same replacement.
  EXPECT_EQ(base.StatutProfesseur.NumeroDefaut(), proche);
  EXPECT_THAT(refuse(statuts.Supprimer, base.StatutProfesseur.NumeroArticleDeNom("PEG")),
              testing::HasSubstr("par défaut"));
}

TEST_F(ServiceProfesseur, AStatusKeepsSomeWeeks) {
  const Cardinal numero = statut("Vacataire", 1000, 600, 100);
  statuts.ModifierDomaineApplication(numero, TypeDomaine::Intervalle(20, 30));
  // Removing the whole year would leave the status without a week, so nothing changes: 20 to 30
  // are still there at the end.
  statuts.ModifierDomaineApplicationTableau({}, kAnnee, {numero}, kAnnulerSiErreur);
  // Adds 1 to 10 and removes 5 to 6 in one call, which gives 1 to 4 and 7 to 10 beside the earlier
  // weeks.
  statuts.ModifierDomaineApplicationTableau(TypeDomaine::Intervalle(1, 10), TypeDomaine::Intervalle(5, 6), {numero},
                                            kAnnulerSiErreur);
  EXPECT_EQ(base.StatutProfesseur.Get(numero).DomaineApplication.EnChaine(), "[1..4,7..10,20..30]");
}

}  // namespace
