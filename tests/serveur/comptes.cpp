// Accounts that change while the main server runs, and those that may only consult.
#include "domaine/droits/copie_utilisateur.h"
#include "liaison/utilisateurs/administration.h"
#include "liaison/utilisateurs/services.h"
#include "services/interfaces/administration/saisies_net.h"
#include "services/interfaces/cours/cours.h"
#include "services/interfaces/planning/demande_reservation.h"
#include "services/interfaces/planning/site.h"
#include "services/interfaces/planning/temps.h"
#include "tests/serveur/deux_bouts.h"

using testing::HasSubstr;

namespace {

// The supervisor, at `client`, looks after Anne, at `anne`.
struct ComptesEnService : DeuxBouts {
  ComptesEnService() {
    Relier();
    Cardinal groupe = 0;
    Acceder<IServiceUtilisateur>(comptes).Creer("Anne", CrypterLogin("anne"), GU_Standard, numeroAnne);
    administration.CreerGroupeUtilisateurs("Lecteurs", GA_Consult, EnsembleEnTableauDroits(DroitsParDefautConsultation),
                                           groupe);
    administration.AffecterUtilisateur(numeroAnne, groupe, client.Net.Connecte.NumeroProfilServeurEnCours());
  }
  void RelierAnne() {
    anne.Connecter(port, "anne");
    ASSERT_TRUE(Attendre([&] { return anne.Net.EstAJour(); })) << anne.Journal.Texte;
  }
  static std::string Refus(const std::function<IResultat()>& appel) try {
    return TexteComplet(appel());
  } catch (const EResultat& refus) {
    return TexteComplet(refus);
  }

  TBaseXiUtilisateurs& comptes = client.Net.Utilisateurs.GetBaseXiUTI();
  TAdministrationUtilisateurs administration{comptes};
  Cardinal numeroAnne = 0;
  ClientDeTest anne{boucle, dossier / "anne"};
};

TEST_F(ComptesEnService, ANewAccountHasItsCopyAtOnce) {
  const TXiCopieUtilisateur& copies = client.Base.CopieUtilisateur;
  const TypeCopieUtilisateur* copie = copies.TryGet(copies.GetCopieUtilisateurDeNoOriginal(numeroAnne));
  ASSERT_NE(copie, nullptr);
  EXPECT_EQ(copie->NoCopieGroupe, client.Base.CopieGroupeUtilisateur.GetCopieGroupeUtilisateurDeNom("Lecteurs"));
  EXPECT_TRUE(CopieEgale());
}

TEST_F(ComptesEnService, WhoOnlyConsultsChangesNothingBeyondHisRights) {
  RelierAnne();
  const Octets avant = Image(serveur->NetBase);
  Cardinal numero = 0;
  const auto creerSite = [&] { return Acceder<IServiceSite>(anne.Base).Creer("Nord", 0, numero); };
  const auto creerCalendrier = [&] { return Acceder<IServiceCalendrier>(anne.Base).Creer("Été", 0, false, numero); };
  EXPECT_THAT(Refus(creerSite), HasSubstr("Droits insuffisants"));
  EXPECT_THAT(Refus(creerCalendrier), HasSubstr("Droits insuffisants"));
  const auto saisir = [&] { return Acceder<IServiceRirazOve>(anne.Base).TraiterSaisiesNet("?", nullptr); };
  EXPECT_THAT(Refus(saisir), testing::Not(HasSubstr("Droits insuffisants")));
  EXPECT_EQ(Image(serveur->NetBase), avant);

  const Cardinal groupe = comptes.GroupeUtilisateurs.NumeroDeNom("Lecteurs");
  administration.EnregistrerDroitsFonctionnelsGroupe(
      groupe, {TypeDroit::NouvelleVersion, TypeDroit::AutoriserEditionCalendrier});
  EXPECT_EQ(creerCalendrier(), nullptr);
  EXPECT_THAT(Refus(creerSite), HasSubstr("Droits insuffisants"));
  const auto delier = [&] { return Acceder<IServiceDemandeReservation>(anne.Base).SupprimerLienDuCours(0); };
  EXPECT_THAT(Refus(delier), HasSubstr("Droits insuffisants"));
  administration.ModifierAutorisationsGroupe(groupe, GA_Modif);
  EXPECT_EQ(creerSite(), nullptr);
}

TEST_F(ComptesEnService, WhoMayChangeButHasNoRightNeitherMakesNorLosesACourse) {
  const Cardinal groupe = comptes.GroupeUtilisateurs.NumeroDeNom("Lecteurs");
  administration.ModifierAutorisationsGroupe(groupe, GA_Modif);
  administration.EnregistrerDroitsFonctionnelsGroupe(groupe, {TypeDroit::NouvelleVersion});
  const auto creer = [](const TBaseXiCX& base, Cardinal debut) {
    const TypeDomaine semaines = TypeDomaine::Intervalle(debut, debut + 3);
    Cardinal cours = 0;
    return Acceder<IServiceCours>(base).Creer(base.Matiere.FNumeroArticleVide, 2, {}, {}, true, semaines, semaines, 4,
                                              false, false, {OOC_AutoriserCoursSansRessource}, cours);
  };
  for (const Cardinal debut : {1u, 5u}) creer(client.Base, debut);
  RelierAnne();

  const Octets avant = Image(serveur->NetBase);
  const IServiceCours& service = Acceder<IServiceCours>(anne.Base);
  const TCardinalDynArray cours = anne.Base.Cours.NumerosArticles();
  ASSERT_EQ(cours.size(), 2u);
  Cardinal un = 0, autre = 0;
  const std::function<IResultat()> appels[] = {
      [&] { return creer(anne.Base, 1); },
      [&] { return service.Fractionner(cours[0], TypeDomaine::Intervalle(1, 2), 2, un, autre); },
      [&] { return service.RegrouperCoursSimpleDansCoursPere(cours, true, false, false, un); },
      [&] { return service.ModifierEffectifTableau(cours, 12, TypeOptionOperationTableau::OOT_ContinuerSiErreur); }};
  for (const auto& appel : appels) EXPECT_THAT(Refus(appel), HasSubstr("Droits insuffisants"));
  EXPECT_TRUE(Image(serveur->NetBase) == avant);
}

TEST_F(ComptesEnService, AGroupMakesNobodyAdministratorWhoMayNotBeOne) {
  const auto administrer = [&] {
    return Acceder<IServiceGroupeUtilisateurs>(comptes).ModifierAutorisations(
        comptes.GroupeUtilisateurs.NumeroDeNom("Lecteurs"), GA_Admin);
  };
  TGestionBaseUtilisateurs& gestion = serveur->Comptes.Gestion();
  const auto admettre = [&](bool potentiel) {
    gestion.Modifier([&] {
      TXiUtilisateur& utilisateurs = gestion.GetBaseXiUTI().Utilisateur;
      utilisateurs.Modifier(utilisateurs.NumeroDeLoginEnClair("anne"),
                            [&](TypeUtilisateur& anne) { anne.AdminPotentiel = potentiel; });
    });
  };
  admettre(false);
  EXPECT_THAT(Refus(administrer), HasSubstr("ne peut pas être administrateur"));
  admettre(true);
  EXPECT_EQ(Refus(administrer), "");
}

TEST_F(ComptesEnService, ADeletedAccountLosesItsLinkAndLeavesASoundFile) {
  RelierAnne();
  Acceder<IServiceUtilisateur>(comptes).Supprimer(numeroAnne);
  EXPECT_TRUE(Attendre([&] { return anne.Net.CompteRefuse(); }));
  EXPECT_THAT(anne.Journal.Texte, HasSubstr("Un administrateur a fermé la connexion"));
  EXPECT_TRUE(client.Net.EstAJour());
  EXPECT_TRUE(administration.SupprimerGroupeUtilisateurs(comptes.GroupeUtilisateurs.NumeroDeNom("Lecteurs"),
                                                         TAdministrationUtilisateurs::Membres::Gardes));
  EXPECT_TRUE(CopieEgale());
  DemarrerServeur();
  EXPECT_THAT(journal.Texte, testing::Not(HasSubstr("n'ont pas pu être lus")));
}

}  // namespace
