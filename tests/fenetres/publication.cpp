#include <QMimeData>
#include <QTabBar>
#include <thread>

#include "fenetres/publication/verifications.h"
#include "tests/fenetres/devant_la_fenetre.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

using LaPublication = DevantLaFenetre;

TEST_F(LaPublication, TheSiteStartsOnDemandAndStopsBehindAQuestion) {
  Jouer([&] {
    Identifier();
    EXPECT_FALSE(poste().SiteOuvert());
    Capturer("arrete");
    Publier();
    EXPECT_TRUE(poste().SiteOuvert() && poste().Site.EstPublie());
    EXPECT_FALSE(Trouver<QLineEdit>("Port du site").isEnabled());
    Servir();
    Capturer("publie");

    Repondre("Non");
    Cliquer("Arrêter la publication");
    QTest::keyClick(&fiche(), Qt::Key_Escape);
    Repondre("Non");
    EXPECT_FALSE(fiche().Close());
    EXPECT_TRUE(poste().SiteOuvert());

    Repondre("Oui");
    Cliquer("Arrêter la publication");
    EXPECT_FALSE(poste().SiteOuvert() || poste().Site.EstPublie());
    const QPoint publier = Trouver<QAbstractButton>("Publier le site").mapTo(&fiche(), QPoint(8, 8));
    QTest::mouseDClick(fiche().windowHandle(), Qt::LeftButton, {}, publier);  // its second click does not ask to stop
    EXPECT_TRUE(poste().Site.EstPublie() && !poste().Site.StopperPublicationUrgence);
    Cliquer("Publier automatiquement dès que la base est reçue");
  });
  Jouer([&] {
    Identifier();
    EXPECT_TRUE(poste().SiteOuvert());
  });
}

TEST_F(LaPublication, WhatIsHalfTypedIsPublishedOnlyOnceItsUserConfirmsIt) {
  Jouer([&] {
    serveur->Comptes.DefinirAdministrateur("autre", "secret");
    Identifier();
    Cliquer("Enseignants : nom personnalisé");
    const std::string& nom = poste().Site.Parametres->NomEspaceEnseignants;
    auto& champ = Trouver<QLineEdit>("Enseignants");
    const auto taper = [&](const QString& texte) {
      fiche().activateWindow();
      Servir();
      champ.setFocus();
      champ.selectAll();
      QTest::keyClicks(&champ, texte);
    };
    taper("enseig");
    QWidget autre;
    autre.show();
    autre.activateWindow();
    Servir();
    EXPECT_FALSE(champ.hasFocus());
    EXPECT_EQ(nom, "enseignant");
    EXPECT_EQ(champ.text(), "enseig");
    autre.hide();

    taper("enseig");
    Commande("Verrouiller").trigger();
    EXPECT_EQ(champ.text(), "enseignant");
    DansLaBoite([&] { DonnerLeCompte("spr", ""); });
    Cliquer("Déverrouiller…");
    EXPECT_EQ(nom, "enseignant");
    EXPECT_EQ(champ.text(), "enseig");  // it still waits for him to confirm it
    EXPECT_EQ(fiche().focusWidget(), &champ);
    QTest::keyClick(&champ, Qt::Key_Escape);
    EXPECT_EQ(champ.text(), "enseignant");

    for (const char* attendu : {"enseignant", "enseig"}) {  // not what he has typed, but what she has
      taper("enseig");
      Commande("Verrouiller").trigger();
      DansLaBoite([&] { DonnerLeCompte("autre", "secret"); });
      Cliquer("Déverrouiller…");
      EXPECT_EQ(champ.text(), attendu);
      QTest::keyClick(&champ, Qt::Key_Escape);
    }

    taper("maitres");
    Trouver<QLineEdit>("Port du site").setFocus(Qt::MouseFocusReason);
    EXPECT_EQ(nom, "maitres");
    taper("profs");
    auto& onglets = *Ancetre<QTabWidget>(&champ)->tabBar();
    QTest::mouseClick(&onglets, Qt::LeftButton, {}, onglets.tabRect(3).center());
    EXPECT_FALSE(champ.isVisible());
    EXPECT_EQ(nom, "profs");
    Aller("PRM_PUB/PUB_HTTP_ADRESSE");
    taper("a/b");
    QTest::keyClick(&champ, Qt::Key_Tab, Qt::ControlModifier);
    EXPECT_TRUE(champ.isVisible() && champ.text() == "a/b");
    taper("c/d");
    const QPointF place = onglets.tabRect(0).center();
    QWheelEvent molette(place, onglets.mapToGlobal(place), {}, {0, -120}, Qt::NoButton, {}, Qt::NoScrollPhase, false);
    for (int cran = 0; cran < 2; ++cran) QApplication::sendEvent(&onglets, &molette);
    EXPECT_TRUE(champ.isVisible() && champ.text() == "c/d");
    taper("enseig");
  });
  Jouer([&] {  // the program has ended meanwhile
    Identifier();
    EXPECT_EQ(poste().Site.Parametres->NomEspaceEnseignants, "profs");

    Aller("PRM_PUB/PUB_HTTP_ENT");
    Cliquer("Activer l'accès par l'ENT");
    Taper("10.0.0");
    Quand([] { return EstSaisieEnCours(); }, [&] { Commande("Verrouiller").trigger(); });
    Cliquer("Ajouter");
    DansLaBoite([&] { DonnerLeCompte("autre", "secret"); });
    Cliquer("Déverrouiller…");
    EXPECT_THAT(Lisible(), testing::Not(HasSubstr("\"10.0.0\"")));  // nor why his text was refused
  });
}

TEST_F(LaPublication, WhatWasTypedLastIsTakenBeforeTheWindowCloses) {
  for (const auto& [commande, valeur] : {std::pair("Quitter", "8081"), {"Se déconnecter", "8082"}}) {
    Jouer([&] {
      Identifier();
      fiche().activateWindow();
      Servir();
      auto& port = Trouver<QLineEdit>("Port du site");
      port.setFocus();
      port.selectAll();
      QTest::keyClicks(&port, "80a");
      EXPECT_FALSE(fiche().Close());
      EXPECT_THAT(Lisible(), HasSubstr("n'est pas un port"));
      port.selectAll();
      QTest::keyClicks(&port, valeur);
      Commande(commande).trigger();
      EXPECT_EQ(poste().Site.Parametres->Port, valeur);
    });
  }
  Jouer([&] {
    Identifier();
    Aller("GROUPES");
    const TXiGroupeUtilisateurs& groupes = serveur->Comptes.Gestion().GetBaseXiUTI().GroupeUtilisateurs;
    const auto taperPuisFermer = [&](const QString& groupe) {
      Quand([] { return EstSaisieEnCours(); },
            [=, this] {
              QTest::keyClicks(fiche().focusWidget(), groupe);
              EXPECT_FALSE(fiche().Close());  // he sees first what becomes of it
            });
    };
    for (const auto& [bouton, groupe] : {std::pair("Nouveau groupe", "Accueil"), {"Renommer", "Bureau"}}) {
      taperPuisFermer(groupe);
      Cliquer(bouton);
      EXPECT_NE(groupes.NumeroDeNom(groupe), 0u);
    }
    taperPuisFermer("Bureau");
    Repondre("Fermer");
    Cliquer("Nouveau groupe");
    AttendreLesGestes();
    EXPECT_THAT(boite, HasSubstr("déjà pris"));
    EXPECT_EQ(Trouver<ListeArticles>("Groupes d'utilisateurs").TexteCellule(0, 1), "Bureau");
  });
}

TEST_F(LaPublication, ThePortalClosesNoWayInButTheOneThatItsUserCloses) {
  Jouer(
      [&] {
        const TypeParametresServeurHttp& valeurs = *poste().Site.Parametres;
        Attendre([&] { return poste().SiteOuvert(); });
        Aller("PRM_PUB/PUB_HTTP_ENT");
        EXPECT_FALSE(Trouver<QAbstractButton>("Ajouter").isEnabled());
        Cliquer("Activer l'accès par l'ENT");
        EXPECT_TRUE(valeurs.PermettreAccesEnseignant && valeurs.PermettreAccesEtudiant);
        Taper("10.0.0.1");
        Cliquer("Ajouter");
        for (const char* acces : {"enseignants", "étudiants"})
          Cliquer("Les " + QString(acces) + " peuvent aussi entrer directement");
        for (int fois = 0; fois < 2; ++fois) Cliquer("Activer l'accès par l'ENT");
        EXPECT_TRUE(valeurs.ActiverLAccesENT);
        EXPECT_FALSE(valeurs.PermettreAccesEnseignant || valeurs.PermettreAccesEtudiant);
      },
      "S", {"--port", "0", "--base", fichier});
}

TEST_F(LaPublication, ABadOrBusyPortAndAFailedSaveAreToldAndTheProgramStays) {
  Jouer([&] {
    Identifier();
    fiche().activateWindow();
    Servir();
    auto& port = Trouver<QLineEdit>("Port du site");
    auto& publier = Trouver<QAbstractButton>("Publier le site");
    // A busy program gets the second half of a double click late. It leaves the field once.
    const QPoint milieu = publier.mapTo(&fiche(), publier.rect().center());
    port.setFocus();
    QTest::keyClicks(&port, "x");
    for (int moitie = 0; moitie < 2; ++moitie) {
      for (const bool presse : {true, false}) {
        qt_handleMouseEvent(fiche().windowHandle(), milieu, fiche().mapToGlobal(milieu),
                            presse ? Qt::LeftButton : Qt::NoButton, Qt::LeftButton,
                            presse ? QEvent::MouseButtonPress : QEvent::MouseButtonRelease, {},
                            ++QTest::lastMouseTimestamp);
      }
      std::this_thread::sleep_for(std::chrono::milliseconds(QApplication::doubleClickInterval()));
      Servir();
      EXPECT_FALSE(poste().SiteOuvert());
      EXPECT_THAT(Lisible(), HasSubstr("n'est pas un port"));
      EXPECT_TRUE(port.hasFocus() && port.text().endsWith('x'));
    }
    QTest::mousePress(&publier, Qt::LeftButton);  // who insists gets the stored one back, and sees it first
    Servir();
    QTest::mouseRelease(&publier, Qt::LeftButton);
    Servir();
    EXPECT_FALSE(poste().SiteOuvert() || port.text().endsWith('x'));

    const Descripteur occupant = EcouterTcp(TIPAddress(), 0, 1);
    Remplir("Port du site", QString::number(PortLocal(occupant)));
    Repondre("Fermer");
    Cliquer("Publier le site");
    AttendreLesGestes();
    EXPECT_THAT(boite, HasSubstr("déjà utilisé"));
    EXPECT_FALSE(poste().Site.EstPublie());

    const auto reglages = maison / (poste().Application.Nom() + ".xcfg");
    remove(reglages);
    create_directories(reglages / "obstacle");
    Repondre("Fermer");
    Publier();
    AttendreLesGestes();
    EXPECT_THAT(boite, HasSubstr("pas pu être enregistrés"));
    EXPECT_TRUE(poste().SiteOuvert());
  });
}

TEST_F(LaPublication, WhatIsWrongIsRefusedBeforeItIsSaved) {
  for (const char* port : {"", "0", "65536", "80a", "-1", "http"}) EXPECT_NE(RefusDuPort(port), "") << port;
  copy_file(fichier, dossier / "Copie.cmx");
  Jouer(
      [&] {
        const TypeParametresServeurHttp& valeurs = *poste().Site.Parametres;
        Attendre([&] { return poste().SiteOuvert(); });
        Cliquer("Enseignants : nom personnalisé");
        for (const char* nom : {"", "etudiant", "log.html", "a/b", "a b", "..", "krt"}) {
          Remplir("Enseignants", nom);
          EXPECT_THAT(Lisible(), HasSubstr('"' + std::string(nom) + '"'));
          EXPECT_EQ(valeurs.NomEspaceEnseignants, "enseignant");
        }
        Servir();
        Capturer("refus");
        Remplir("Enseignants", "profs");
        EXPECT_EQ(poste().Site.UrlEspace(HttpMobile_Enseignants), "/mobile.profs");
        // Its usual name has gone to another page: it cannot take it back.
        Cliquer("Invités : nom personnalisé");
        Remplir("Invités", "enseignant");
        Cliquer("Enseignants : nom personnalisé");
        EXPECT_TRUE(valeurs.PreciserNomEspaceEnseignants);

        Aller("PRM_PUB/PUB_HTTP_ENT");
        Cliquer("Activer l'accès par l'ENT");
        Remplir("Clé", "Treize_signes");
        EXPECT_EQ(valeurs.GetCleDEncryption(), "");
        for (const char* nouvelle : {"Secret", "Douze_signes"}) {  // its dots are no text to write on
          auto& cle = Trouver<QLineEdit>("Clé");
          QTest::mouseClick(&cle, Qt::LeftButton, {}, {cle.width() - 8, 8});
          QTest::keyClicks(&cle, QString(nouvelle) + ' ');  // which a copied word often brings along
          QTest::keyClick(&cle, Qt::Key_Return);
          EXPECT_EQ(valeurs.GetCleDEncryption(), nouvelle);
        }
        auto& cle = Trouver<QLineEdit>("Clé");
        QInputMethodEvent accentuee;  // with a dead key
        accentuee.setCommitString("Été");
        QMimeData glisse;
        glisse.setText("Hiver");
        QDragEnterEvent entree({8, 8}, Qt::CopyAction, &glisse, Qt::LeftButton, {});
        QDropEvent depot({8, 8}, Qt::CopyAction, &glisse, Qt::LeftButton, {});
        for (QEvent* geste : std::initializer_list<QEvent*>{&accentuee, &entree, &depot}) {
          QApplication::sendEvent(&cle, geste);
          QTest::keyClick(&cle, Qt::Key_Return);
          EXPECT_EQ(valeurs.GetCleDEncryption(), geste == &depot ? "Hiver" : "Été");
        }
        QTest::keyClicks(&cle, "x");  // by mistake
        for (int fois = 0; fois < 2; ++fois) QTest::keyClick(&cle, Qt::Key_Z, Qt::ControlModifier);
        QTest::keyClick(&cle, Qt::Key_Return);
        EXPECT_EQ(valeurs.GetCleDEncryption(), "Hiver");
        for (const char* adresse : {"10.0.0.1", "10.0.0.2", "10.0.0.1"}) {
          Taper("10.0.0");  // refused: the entry goes on
          Taper(adresse);
          Cliquer("Ajouter");
        }
        EXPECT_THAT(valeurs.IPAutorisees, ElementsAre("10.0.0.2", "10.0.0.1"));
        Taper("10.0.0");
        Taper("", Qt::Key_Escape);
        Cliquer("Ajouter");
        EXPECT_THAT(Lisible(), testing::Not(HasSubstr("\"10.0.0\"")));
        Capturer("portail");
        auto& adresses = Trouver<ListeArticles>("Adresses du portail");
        adresses.Selectionner(1);
        Quand([] { return EstSaisieEnCours(); },
              [&] {
                QTest::keyClicks(fiche().focusWidget(), "10.0.0.900");
                QTest::mouseClick(adresses.viewport(), Qt::LeftButton, {}, {8, adresses.height() - 20});
              });
        Cliquer("Modifier");
        EXPECT_THAT(Lisible(), HasSubstr("\"10.0.0.900\""));
        Taper("10.0.0.3");
        Cliquer("Modifier");
        EXPECT_EQ(adresses.TexteCellule(0, adresses.RangDeLigne(adresses.LigneSelectionnee(1))), "10.0.0.3");
        Repondre("Oui");
        Cliquer("Supprimer");
        EXPECT_THAT(valeurs.IPAutorisees, ElementsAre("10.0.0.1"));

        Aller("PRM_PUB/PUB_HTTP_INTEGRATION");
        Capturer("integration");
        Aller("PRM_PUB/PUB_HTTP_OPTIONS");
        Cliquer("Toujours la fermer après la réponse");
        Cliquer("Compression");
        EXPECT_EQ(poste().Site.Serveur.GestionKeepAlive, TypeGestionKeepAlive::MKA_ForcerDeconnexion);
        EXPECT_FALSE(poste().Site.Serveur.GestionnaireCompresseurs.Actif);
        Capturer("options");

        Aller("PRM_PUB/PUB_HTTP_ENT");
        adresses.Selectionner(1);
        Quand([] { return EstSaisieEnCours(); },
              [&] {
                QTest::keyClicks(fiche().focusWidget(), "10.0.0.2");  // of 10.0.0.20
                poste().Application.Terminer();                       // with the machine
              });
        Cliquer("Modifier");
        EXPECT_THAT(valeurs.IPAutorisees, ElementsAre("10.0.0.1"));
      },
      "S", {"--port", "0", "--base", dossier / "Copie.cmx"});
}

}  // namespace
