#include <QPlainTextEdit>
#include <QProgressBar>
#include <QTabBar>
#include <thread>

#include "fenetres/outils/fiche_parametrage.h"
#include "fenetres/outils/saisie_propriete.h"
#include "tests/fenetres/devant_la_fenetre.h"

using testing::HasSubstr;

namespace {

using LesOutils = DevantLaFenetre;

TEST_F(LesOutils, OptionsAreEditedOnACopyAndTheProtocolIsListed) {
  RemplacerFichier(maison / "Options librairies.xml", R"(<Options><Boolean nom="debug" val="-1"/></Options>)");
  Jouer(
      [&] {
        Identifier();
        const TOptionsWrapperLibrairies& options = poste().Application.Options.Librairies;
        for (const QString sortie : {"Annuler", "Appliquer et enregistrer"}) {
          DansLaBoite([&] {
            QTest::keyClicks(&Trouver<ListeArticles>("Options librairies"), "reseau.ta");
            Quand([&] { return Dessus().windowTitle().startsWith("Modification de"); },
                  [&] {
                    Remplir(Dessus().windowTitle(), "-1");
                    EXPECT_THAT(Lisible(), HasSubstr("ne convient pas"));
                    Capturer("valeur");
                    Remplir(Dessus().windowTitle(), "128");
                  });
            Quand([&] { return Dessus().windowTitle() == "Options librairies"; },
                  [&] {
                    Capturer("parametrage");
                    Cliquer(sortie);
                  });
            Trouver<QAbstractButton>("Modifier").animateClick();
          });
          Commande("Options librairies").trigger();
          EXPECT_EQ(Cardinal{options.ReseauTaillePaquetsFlux}, sortie == "Annuler" ? 64u : 128u);
        }
        EXPECT_THAT(LireFichier(maison / "Options librairies.xml"), HasSubstr("128"));

        Commande("Trace du protocole").trigger();
        auto& traces = Trouver<TKrTSortedStringList>("Trace Protocole Communication");
        const int avant = traces.GetRowCount();
        poste().Client.ClientDonnees.AdresserRequeteAuServeur(0, 0, "");
        EXPECT_GT(traces.GetRowCount(), avant);
        EXPECT_EQ(traces.TexteCellule(4, 1), "127.0.0.1");
        Capturer("protocole", traces.window());
      },
      "S", {"--options"});
}

TEST_F(LesOutils, AnOptionsFileThatCannotBeDeletedIsToldOf) {
  create_directories(dossier / "Options librairies.xml/garde");
  Jouer([&] {
    AttendreEtat(EHC_EnCoursDeSaisieDuLogin);
    DansLaBoite([&] {
      Repondre("Oui");
      Quand([&] { return Dessus().windowTitle() == "Options librairies"; },
            [&] {
              EXPECT_THAT(Lisible(), HasSubstr("n'a pas pu être supprimé"));
              Cliquer("Annuler");
            });
      Cliquer("Supprimer le fichier");
    });
    TQoFicheParametrageOrsolen(&fiche(), poste().Application.Options.Librairies, dossier / "").Afficher();
  });
}

TEST_F(LesOutils, EveryKindOfValueComesBackAsItWasGiven) {
  constexpr std::string_view kNoms[] = {"Un", "Deux", "Trois"};
  const std::pair<TypeValeurProp, bool> valeurs[] = {{Integer{-7}, false},
                                                     {Integer{2}, true},
                                                     {std::int64_t{9007199254740993}, false},
                                                     {2.5, false},
                                                     {std::string("é"), false},
                                                     {TypeByteSet{0, 2}, true},
                                                     {TypeByteSet{1, 2, 9}, false},
                                                     {TDateTime(40000), false}};
  Jouer([&] {
    AttendreEtat(EHC_EnCoursDeSaisieDuLogin);
    for (const auto& [donnee, nommee] : valeurs) {
      TypeValeurProp valeur = donnee;
      Repondre("Valider");
      EXPECT_TRUE(SaisirUneValeurPropriete(valeur, "Titre", std::span(kNoms, nommee ? 3 : 0), &fiche()));
      EXPECT_TRUE(valeur == donnee) << donnee.index();
    }
    TypeValeurProp booleen = true;
    EXPECT_FALSE(SaisirUneValeurPropriete(booleen, "Titre", {}, &fiche()));
  });
}

TEST_F(LesOutils, WhateverTakesTheFocusHasAName) {
  Jouer([&] {
    for (const QWidget* controle : fiche().findChildren<QWidget*>()) {
      const auto* bouton = dynamic_cast<const QAbstractButton*>(controle);
      if (!(controle->focusPolicy() & Qt::TabFocus) || controle->focusProxy() || controle->window() != &fiche())
        continue;
      EXPECT_TRUE(!controle->accessibleName().isEmpty() || (bouton && !bouton->text().isEmpty()) ||
                  dynamic_cast<const QTabBar*>(controle))
          << typeid(*controle).name();
    }
  });
}

TEST_F(LesOutils, TheCommandsOfTheDesktopActOrSayWhyNot) {
  setenv("XDG_DESKTOP_DIR", (dossier / "bureau").c_str(), 1);
  const std::string chemins = std::getenv("PATH");
  Jouer([&] {
    Identifier();
    Publier();
    Commande("Créer un raccourci sur le bureau").trigger();
    EXPECT_THAT(LireFichier(dossier / "bureau/CORMALEX.net - Ecole.desktop"), HasSubstr("\"Ecole\""));

    setenv("PATH", (dossier / "rien").c_str(), 1);
    Repondre("Fermer");
    Cliquer("Voir le site");
    AttendreLesGestes();
    EXPECT_THAT(boite, HasSubstr("ouvrez vous-même " + poste().Adresse("/")));

    Repondre("Non");
    Commande("Supprimer le service").trigger();
    EXPECT_THAT(boite, HasSubstr("Supprimer le service \"Serveur Http CX80 Ecole\""));
  });
  setenv("PATH", chemins.c_str(), 1);
  unsetenv("XDG_DESKTOP_DIR");
}

TEST_F(LesOutils, TheWindowOpensWhereItWasLeft) {
  const QRect place(12, 34, 760, 560);
  Jouer([&] { fiche().setGeometry(place); });
  Jouer([&] { EXPECT_EQ(fiche().geometry(), place); });
}

TEST_F(LesOutils, AReportWaitsForItsCallerAndALongTreatmentShowsItsProgress) {
  Jouer([&] {
    AttendreEtat(EHC_EnCoursDeSaisieDuLogin);
    IDialogue& dialogue = poste().Application.GetDialogue();
    DansLaBoite([&] {
      EXPECT_THAT(Lisible(), HasSubstr("Erreur Base de données"));
      EXPECT_TRUE(Trouver<QPlainTextEdit>("Déroulement").toPlainText().startsWith("Un\nDeux\n"));
      Capturer("rapport");
      Cliquer("Fermer");
    });
    dialogue.AfficherMessage("Erreur Base de données", "Un\nDeux");
    EXPECT_FALSE(QApplication::activeModalWidget());
    AttendreLesGestes();

    auto progression = dialogue.CreerProgression();
    progression->Commencer("Lecture", 4);
    std::this_thread::sleep_for(std::chrono::milliseconds(550));
    progression->Avancer();
    EXPECT_EQ(Trouver<QProgressBar>("Lecture").value(), 25);
    Capturer("progression");
    progression.reset();
    EXPECT_FALSE(QApplication::activeModalWidget());
  });
}

}  // namespace
