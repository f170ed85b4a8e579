#include "liaison/utilisateurs/administration.h"
#include "tests/fenetres/devant_la_fenetre.h"

using testing::HasSubstr;
using testing::Not;

namespace {

using LaConnexion = DevantLaFenetre;

TEST_F(LaConnexion, ARefusedAccountIsAskedForAgainWithTheReason) {
  Jouer([&] {
    AttendreEtat(EHC_EnCoursDeSaisieDuLogin);
    DonnerLeCompte("spr", "faux");
    Attendre([&] {
      return poste().Etat() == EHC_EnCoursDeSaisieDuLogin &&
             Lisible().find("mot de passe incorrect") != std::string::npos;
    });
    const auto& motDePasse = Trouver<QLineEdit>("Mot de passe");
    EXPECT_EQ(motDePasse.text(), "");
    EXPECT_EQ(fiche().focusWidget(), &motDePasse);  // typed again at once, it must not show in place of the code
    EXPECT_THAT(Lisible(), Not(HasSubstr("--compte")));
    DonnerLeCompte("une.administratrice.au.long.nom", "faux");
    Attendre([&] { return Lisible().find("LONG.NOM") != std::string::npos && motDePasse.isVisible(); });
    EXPECT_GE(motDePasse.height(), motDePasse.sizeHint().height());  // the reason takes two lines
    Capturer("identification");
    int deTrop = 0;  // of the Enter keys that a hand in a hurry presses
    const auto guet = poste().SurChangement.Add([&] {
      if (deTrop > 0 || Lisible().find("Un instant") == std::string::npos) return;
      ++deTrop;
      QTest::keyClick(fiche().focusWidget(), Qt::Key_Return);
    });
    Identifier();
    EXPECT_EQ(deTrop, 1);
    EXPECT_THAT(Lisible(), HasSubstr("Utilisateur : SPR"));
  });
}

TEST_F(LaConnexion, ItsSettingsAreCheckedSavedAndUsed) {
  Jouer([&] {
    Identifier();
    Commande("Se déconnecter").trigger();
    AttendreEtat(EHC_RechercheControleurSuspendue);
    const auto& serveurVise = poste().Application.ParametresReseau.ParametresConnexionAuServeur;
    fiche().resize(910, 512);  // a screen of 1366 by 768 at 150 %
    EXPECT_EQ(fiche().size(), QSize(910, 512));
    Remplir("Nom ou adresse IP", "10.0.");
    EXPECT_THAT(Lisible(), HasSubstr("\"10.0.\""));
    auto& adresse = Trouver<QLineEdit>("Nom ou adresse IP");
    QTest::keyClicks(&adresse, "0.7");
    QTest::keyClick(&adresse, Qt::Key_Return);
    EXPECT_THAT(Lisible(), Not(HasSubstr("\"10.0.\"")));
    EXPECT_EQ(serveurVise.AdresseIpServeur, "127.0.0.1");  // until he connects: a published site would call it
    Remplir("Nom ou adresse IP", "localhost");

    auto& ports = Trouver<ListeArticles>("Ports");
    ports.Selectionner(3);
    Taper("70000");
    Repondre("Fermer");
    Cliquer("Changer le port");
    AttendreLesGestes();
    EXPECT_EQ(ports.TexteCellule(1, ports.RangDeLigne(3)), std::to_string(portServeur));

    serveur.reset();
    Cliquer("Se connecter");
    Attendre([&] { return !poste().DerniereErreur.empty() && poste().Etat() == EHC_RechercheControleurSuspendue; });
    EXPECT_THAT(Lisible(), HasSubstr(poste().DerniereErreur));
    EXPECT_EQ(serveurVise.AdresseIpServeur, "localhost");
    Capturer("connexion");
    TParametresReseauClientCx relus;
    relus.Lire(poste().Application.RegistreApplication);
    EXPECT_EQ(relus.ParametresConnexionAuServeur.AdresseIpServeur, "localhost");

    for (const auto& registre :
         {maison / "machine.reg", poste().Application.RepertoireUserApplicationData() / "registre.reg"}) {
      remove(registre);
      create_directories(registre / "obstacle");
    }
    DemarrerServeur();
    Repondre("Fermer");
    Cliquer("Se connecter");
    AttendreLesGestes();
    EXPECT_THAT(boite, HasSubstr("pas pu être enregistrés"));
    Identifier();
  });
}

TEST_F(LaConnexion, TellsWhatASilentServerIsAskedFor) {
  Jouer([&] {
    AttendreEtat(EHC_EnCoursDeSaisieDuLogin);
    serveur.reset();
    AttendreEtat(EHC_RechercheControleurSuspendue);
    const Descripteur muet = EcouterTcp(TIPAddress::Loopback(), portServeur, 1);
    Cliquer("Se connecter");
    Attendre([&] { return Lisible().find("Récupération de la version du Serveur ...") != std::string::npos; });
    Capturer("version");
  });
}

TEST_F(LaConnexion, TheControllerAsksOnceThenAProfileIsOpened) {
  Jouer(
      [&] {
        const auto saisie = [&] { return poste().Etat() == EHC_EnCoursDeSaisieDuLoginControleur; };
        Quand(saisie, [&] { Cliquer("Annuler"); });
        AttendreLesGestes();
        AttendreEtat(EHC_DelogueDuControleur);
        EXPECT_FALSE(Trouver<QAbstractButton>("Nouveau profil").isEnabled());

        Quand(saisie, [&] { DonnerLeCompte("spr", "faux"); });
        Quand([&] { return saisie() && Lisible().find("incorrect") != std::string::npos; },
              [&] {
                Capturer("controleur");
                DonnerLeCompte("spr", "");
              });
        Cliquer("S'identifier…");
        AttendreEtat(EHC_LogueAuControleur);
        Capturer("profils");
        QTest::keyClick(fiche().focusWidget(), Qt::Key_Return);
        AttendreEtat(EHC_EnEdition);
        EXPECT_THAT(Lisible(), HasSubstr("Profil : Ecole"));
      },
      "C");
}

TEST_F(LaConnexion, AfterAProfileWhoseServerIsStoppedOrIsNoneAnotherOneIsOpened) {
  Jouer(
      [&] {
        const auto identifier = [&] {
          Quand([&] { return poste().Etat() == EHC_EnCoursDeSaisieDuLoginControleur; },
                [&] { DonnerLeCompte("spr", ""); });
          AttendreEtat(EHC_LogueAuControleur);
        };
        identifier();
        Descripteur inconnu = EcouterTcp(TIPAddress::Loopback(), 0, 1);
        for (const int port : {int{PortLibre()}, int{PortLocal(inconnu)}}) {
          for (const QString& texte : {"Port " + QString::number(port), QString::number(port)}) Taper(texte);
          Cliquer("Nouveau profil");
          Cliquer("Ouvrir");
          if (port == PortLocal(inconnu)) {
            AttendreEtat(EHC_ConnecteAuServeur);
            inconnu = {};
          }
          AttendreEtat(EHC_RechercheControleurSuspendue);
          Cliquer("Se connecter");
          identifier();
        }
        const TXiProfilServeur& profils = poste().Comptes.ProfilServeur;
        Trouver<ListeArticles>("Profils de serveur")
            .Selectionner(profils.NumeroEnIdent(profils.FIndexParNom.Trouver("Ecole")));
        Cliquer("Ouvrir");
        AttendreEtat(EHC_EnEdition);
      },
      "C");
}

TEST_F(LaConnexion, APublishedSiteFindsItsServerAgainByItselfLent) {
  Jouer([&] {
    Identifier();
    Publier();
    poste().Site.Jetons.CreerJetonHttp({}, Boucle::Horloge::now());
    Repondre("Fermer");
    serveur.reset();
    AttendreLesGestes();
    EXPECT_TRUE(poste().SiteOuvert() && !poste().Site.EstPublie());
    EXPECT_TRUE(Commande("Verrouiller").isEnabled());

    // Its calls in vain take neither the page nor a question from the user.
    bool pageRetiree = false;
    int echecs = 0;
    const QWidget& adresse = Trouver<QLineEdit>("Nom ou adresse IP");
    const std::vector guets{
        poste().SurChangement.Add([&] { pageRetiree |= !adresse.isVisible() || !adresse.isEnabled(); }),
        poste().Client.SurEchec.Add([&](const std::string&) { ++echecs; })};
    Quand([&] { return echecs > 0 && poste().Etat() == EHC_RechercheControleurSuspendue; }, [&] { Cliquer("Non"); });
    Commande("Se déconnecter").trigger();
    AttendreLesGestes();
    EXPECT_FALSE(pageRetiree);

    DemarrerServeur();
    AttendreEtat(EHC_EnEdition);
    EXPECT_TRUE(poste().Site.EstPublie());
    EXPECT_EQ(poste().Site.Jetons.GetNombreJetons(), 1u);  // it is the same base: visitors go on
  });
}

TEST_F(LaConnexion, AnAccountThatIsRefusedLaterNeitherOpensTheLockNorStopsTheSiteUnasked) {
  Jouer([&] {
    serveur->Comptes.DefinirAdministrateur("spr", "ancien");
    Identifier("spr", "ancien");
    Publier();
    Commande("Verrouiller").trigger();
    const auto redemarrer = [&](const char* motDePasse) {
      serveur.reset();
      DemarrerServeur();
      serveur->Comptes.DefinirAdministrateur("spr", motDePasse);
      Attendre([&] { return poste().Etat() == EHC_RechercheControleurSuspendue && poste().Client.CompteRefuse(); });
      EXPECT_EQ(fiche().focusWidget(), &Trouver<QAbstractButton>("Déverrouiller…"));
    };
    redemarrer("erreur");
    serveur->Comptes.DefinirAdministrateur("spr", "ancien");  // it is put right, and nobody has to come
    poste().Connecter();                                      // as it does by itself after half a minute
    AttendreEtat(EHC_EnEdition);
    EXPECT_TRUE(poste().Site.EstPublie());

    redemarrer("nouveau");
    EXPECT_FALSE(poste().PeutDeverrouiller("spr", ""));
    DansLaBoite([&] { DonnerLeCompte("spr", "ancien"); });
    QTest::keyClick(fiche().focusWidget(), Qt::Key_Return);
    AttendreEtat(EHC_EnCoursDeSaisieDuLogin);
    EXPECT_THAT(Lisible(), HasSubstr("mot de passe incorrect"));
    Repondre("Non");
    QTest::keyClick(&Trouver<QLineEdit>("Mot de passe"), Qt::Key_Escape);
    Identifier("spr", "nouveau");
    EXPECT_TRUE(poste().Site.EstPublie() && poste().SiteOuvert());
  });
}

TEST_F(LaConnexion, OnceWhoPublishedHasLeftAnotherAdministratorUnlocksTheWindowAndPublishesAgain) {
  Jouer([&] {
    for (const char* login : {"partie", "renvoye", "autre", "voisin"}) {
      serveur->Comptes.DefinirAdministrateur(login, "secret");
    }
    TBaseXiUtilisateurs& comptes = serveur->Comptes.Gestion().GetBaseXiUTI();
    serveur->Comptes.Gestion().Modifier([&] {
      const Cardinal annexe = comptes.ProfilServeur.Creer([](TypeProfilServeur& profil) { profil.Nom = "Annexe"; });
      const Cardinal voisin = comptes.Utilisateur.NumeroDeLoginEnClair("voisin");
      comptes.AffectationUtilisateur.Modifier(
          comptes.AffectationUtilisateur.NumerosArticlesDUtilisateurNumero(voisin).front(),
          [&](TypeAffectationUtilisateur& affectation) { affectation.NumeroProfilServeur = annexe; });
    });
    Identifier("partie", "secret");
    Publier();
    Commande("Verrouiller").trigger();
    for (const char* login : {"renvoye", "partie"}) {  // as from the window of another program
      TAdministrationUtilisateurs(poste().Comptes)
          .SupprimerUtilisateur(poste().Comptes.Utilisateur.NumeroDeLoginEnClair(login));
    }
    Attendre([&] { return poste().Etat() == EHC_RechercheControleurSuspendue && poste().Client.CompteRefuse(); });
    for (const auto& [login, motDePasse] : {std::pair("partie", "secret"),
                                            {"renvoye", "secret"},
                                            {"autre", "faux"},
                                            {"spr", ""},
                                            {"inv", ""},
                                            {"", ""}}) {
      EXPECT_FALSE(poste().PeutDeverrouiller(login, motDePasse)) << login;
    }

    DansLaBoite([&] { DonnerLeCompte("autre", "secret"); });
    Cliquer("Déverrouiller…");
    AttendreEtat(EHC_EnCoursDeSaisieDuLogin);
    Capturer("releve");
    EXPECT_EQ(Trouver<QLineEdit>("Code de l'utilisateur").text(), "AUTRE");
    QTest::keyClicks(fiche().focusWidget(), "secret");
    Cliquer("Valider");
    AttendreEtat(EHC_EnEdition);
    EXPECT_TRUE(poste().Site.EstPublie() && poste().SiteOuvert());
  });
}

TEST_F(LaConnexion, TheSupervisorUnlocksTheWindowWithoutAPasswordOnceNobodyElseIsLeft) {
  for (const bool supprimee : {true, false}) {  // or without a group
    Jouer([&] {
      serveur->Comptes.DefinirAdministrateur("partie", "secret");
      Identifier("partie", "secret");
      Publier();
      Commande("Verrouiller").trigger();
      EXPECT_FALSE(poste().PeutDeverrouiller("spr", ""));
      const TBaseXiUtilisateurs& comptes = poste().Comptes;
      const Cardinal elle = comptes.Utilisateur.NumeroDeLoginEnClair("partie");
      TAdministrationUtilisateurs administration(comptes);
      supprimee ? administration.SupprimerUtilisateur(elle)
                : administration.SupprimerAffectationUtilisateur(
                      comptes.AffectationUtilisateur.NumerosArticlesDUtilisateurNumero(elle).front());
      Attendre([&] { return poste().Etat() == EHC_RechercheControleurSuspendue && poste().Client.CompteRefuse(); });
      EXPECT_FALSE(poste().PeutDeverrouiller("partie", "secret"));
      EXPECT_FALSE(poste().PeutDeverrouiller("inv", ""));
      DansLaBoite([&] { DonnerLeCompte("spr", ""); });
      Cliquer("Déverrouiller…");
      Identifier();
      EXPECT_TRUE(poste().Site.EstPublie());
    });
  }
}

TEST_F(LaConnexion, TheLockEndsWhatIsOpenAndYieldsToTheRightAccountsOnly) {
  Jouer([&] {
    for (const char* login : {"web", "autre"}) serveur->Comptes.DefinirAdministrateur(login, "secret");
    Identifier("web", "secret");
    Publier();
    EXPECT_FALSE(poste().PeutDeverrouiller("spr", ""));  // an administrator, but whoever knows his code would get in
    EXPECT_TRUE(poste().PeutDeverrouiller("autre", "secret"));
    EXPECT_FALSE(poste().PeutDeverrouiller("inv", ""));
    EXPECT_FALSE(poste().PeutDeverrouiller("personne", ""));

    TControleurActiviteUtilisateur& activite = fiche().Ecran->Activite;
    DansLaBoite([&] {
      activite.SetDelaiInactivite(std::chrono::milliseconds(1));
      activite.Demarrer();
    });
    Cliquer("Arrêter la publication");
    activite.InitialiserDelaiParDefaut();
    Servir();
    EXPECT_TRUE(poste().SiteOuvert());
    EXPECT_THAT(Lisible(), Not(HasSubstr("Pages du site")));
    EXPECT_FALSE(Commande("Fichier").isEnabled());
    Capturer("verrou");

    DansLaBoite([&] {
      DonnerLeCompte("web", "faux");
      Capturer("deverrouillage");
      Cliquer("Annuler");
    });
    EXPECT_FALSE(fiche().Close());
    EXPECT_TRUE(fiche().Ecran->GetVerrouillageActif());
    DansLaBoite([&] { DonnerLeCompte("web", "secret"); });
    Cliquer("Déverrouiller…");
    EXPECT_FALSE(fiche().Ecran->GetVerrouillageActif());
    EXPECT_TRUE(activite.EstActif());

    Commande("Verrouiller après 3 minutes d'inactivité").trigger();
    EXPECT_FALSE(activite.EstActif());
    TParametresReseauClientCx relus;
    relus.Lire(poste().Application.RegistreApplication);
    EXPECT_FALSE(relus.VerrouillageAutomatique);
  });
}

}  // namespace
