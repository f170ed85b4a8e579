/*
 * Drives real Qt dialogs without a user. A test queues a reaction with Ensuite, then opens a box;
 * the reaction runs while the box is open, reads it and answers it. The order matters, because the
 * call that opens a modal box returns only once it is closed. Where no reaction is queued, the
 * test relies on the box closing by itself or not opening at all. The other tests measure layouts,
 * look into wait windows, or run the event loop until an expected text has been collected.
 */
#include <QFile>
#include <QLabel>
#include <QLineEdit>
#include <QTemporaryDir>
#include <QVBoxLayout>

#include "controles/boites/dialogue_avec_fenetres.h"
#include "controles/boites/dialogue_fichiers.h"
#include "controles/boites/fiche_patience.h"
#include "controles/boites/message_skinne.h"
#include "controles/boites/messages_n_check_box.h"
#include "controles/boites/patience.h"
#include "tests/controles/sur_le_bureau.h"

using namespace std::chrono_literals;

namespace {

using enum TQoBDBouton;
using enum GenreMessageSkinne;

struct Boites : SurLeBureau {
  // To be called only while a box is open, since the active modal widget is dereferenced. A window
  // of another type makes the cast throw.
  static TQoCustomBoiteDeDialogue& Ouverte() {
    return dynamic_cast<TQoCustomBoiteDeDialogue&>(*QApplication::activeModalWidget());
  }
  static std::string TexteOuvert() { return dynamic_cast<TFrameNCheckBox&>(*Ouverte().Cadre()).GetTexteMessage(); }
  // QoBAucun stands for Escape.
  static void Repondre(TQoBDBouton bouton) {
    bouton == QoBAucun ? QTest::keyClick(&Ouverte(), Qt::Key_Escape) : Ouverte().Bouton(bouton)->click();
  }
};

TEST_F(Boites, FlagsGiveButtonsAndButtonsGiveAnswers) {
  // Escape gives the answer of the refusing button: with flags 12 it gives 2 where OK gives 1, and
  // with flags 3 it gives 7. An information box ignores its flags, so 3 leaves a single closing
  // button and the answer 1.
  const struct {
    GenreMessageSkinne genre;
    int drapeaux;
    TQoBDBoutons boutons;
    TQoBDBouton geste;
    TModalResult reponse;
  } cas[] = {
      {Autre, 12, {QoBCancel, QoBOK}, QoBOK, 1},
      {Autre, 12, {QoBCancel, QoBOK}, QoBAucun, 2},
      {Confirmation, 3, {QoBYes, QoBNo}, QoBAucun, 7},
      {Confirmation, 9, {QoBYes, QoBFermer}, QoBYes, 6},
      {Confirmation, 242, {QoBNo, QoBRetry, QoBYesToAll, QoBNoToAll}, QoBAucun, 9},
      {Information, 3, {QoBFermer}, QoBAucun, 1},
      {Aide, 0, {QoBFermer}, QoBFermer, 1},
  };
  for (const auto& c : cas) {
    Ensuite([&] {
      EXPECT_EQ(Ouverte().GetBoutons(), c.boutons);
      Repondre(c.geste);
    });
    EXPECT_EQ(AfficherMessageSkinne({"texte", "titre", c.genre, c.drapeaux}), c.reponse) << c.drapeaux;
  }
  // A box that is not to be shown answers at once as if the user had agreed.
  EXPECT_EQ(AfficherMessageSkinne({.Type = Erreur, .Afficher = false}), mrYes);
  EXPECT_EQ(AfficherMessageSkinne({.Type = Aide, .Afficher = false}), mrOk);
}

TEST_F(Boites, TheEndOfTheProgramIsNoAgreement) {
  // The loop ends with the question still open, which must count as No and not as the first
  // button.
  Ensuite([&] { boucle.Terminer(); });
  EXPECT_EQ(AfficherMessageSkinne({.Type = Confirmation, .Boutons = mbYes | mbNo}), mrNo);
}

TEST_F(Boites, InformationWaitsItsTurnButQuestionsDoNot) {
  std::string lus;
  const auto lire = [&] {
    lus += TexteOuvert();
    Repondre(QoBAucun);
  };
  // While "1" is open, "2" is queued and returns mrNone at once, but the question opens on top and
  // is read first. The direct call of lire then closes "1", and the last reaction is there for
  // "2", hence "?12".
  Ensuite([&] {
    EXPECT_EQ(AfficherMessageSkinne({"2"}), mrNone);
    Ensuite(lire);
    AfficherMessageSkinne({"?", "", Confirmation, mbYes | mbNo});
    lire();
    Ensuite(lire);
  });
  EXPECT_EQ(AfficherMessageSkinne({"1"}), mrOk);
  EXPECT_EQ(lus, "?12");

  EXPECT_EQ(AfficherMessageSkinne({.Texte = "3", .Traiter = false}), mrNone);
  // With Traiter false nothing has been shown yet, so the test has to run the loop itself for the
  // box to appear and be read.
  boucle.Differer(lire);
  boucle.AttendreUtilisateur([&] { return lus == "?123"; });
}

TEST_F(Boites, AnEmbeddedControlIsShownAtOnceAndGivenBack) {
  QWidget parent;
  auto* controle = new QLabel(&parent);
  auto* colonne = new QVBoxLayout(&parent);
  // The control comes first in the column, so its return can be checked by position as well as by
  // parent.
  for (QWidget* rangee : {controle, new QLabel}) colonne->addWidget(rangee);
  controle->resize(333, 77);
  Ensuite([&] {
    EXPECT_EQ(TQoCustomBoiteDeDialogue::GetBoiteDeDialogueParent(controle), &Ouverte());
    EXPECT_EQ(Ouverte().Cadre()->size(), QSize(333, 77));
    Repondre(QoBFermer);
  });
  // Traiter is false here too, but a box with a control does not wait for its turn: it returns a
  // real answer.
  EXPECT_EQ(AfficherMessageSkinne({.Controle = controle, .Traiter = false}), mrOk);
  EXPECT_EQ(controle->parentWidget(), &parent);
  EXPECT_EQ(colonne->indexOf(controle), 0);
  Ensuite([&] {
    // The control dies while the box holds it, so there is nothing to give back and the column
    // keeps only the other label.
    delete controle;
    Repondre(QoBFermer);
  });
  AfficherMessageSkinne({.Controle = controle});
  EXPECT_EQ(colonne->count(), 1);
}

TEST_F(Boites, ADelayClosesABoxWithoutAButton) {
  TQoConfirmation boite;
  TQoCustomDelai delai(boite);
  delai.SetDelai(5ms);
  // No button was pressed, so the answer is QoBAucun. No reaction is queued either: only the delay
  // can end this call and the next one.
  EXPECT_EQ(boite.Afficher(), QoBAucun);
  AfficherMessageSkinneAvecDelai({"texte"}, 5ms);
}

TEST_F(Boites, AResultIsToldWithItsDetails) {
  const IResultat resultat = std::make_shared<TErreur>("A");
  EXPECT_EQ(TexteCompletResultat(resultat), "A");
  for (const char* fils : {"B", "C"}) resultat->Add(std::make_shared<TErreur>(fils));
  // The heading appears only when there are nested results, each of which then gets a line.
  EXPECT_EQ(TexteCompletResultat(resultat), "A\r\n\r\nDétail :\r\n\r\nB\r\nC");
  // A cancellation opens no box; with no reaction queued, one would block the test here.
  EXPECT_EQ(AfficherResultat(std::make_shared<TErreurAnnulation>("annulé"), ""), mrOk);
}

TEST_F(Boites, TheBoxFollowsItsFrameWhichScrollsWhenItIsFull) {
  EXPECT_EQ(TQoCustomBoiteDeDialogue().GetClientSize(), QSize(300, 100));
  TQoConfirmationNCheckBox boite(nullptr, {QoBYes, QoBNo}, gris);
  TFrameNCheckBox& cadre = boite.QoMessage();
  cadre.SetTexteMessage("Court");
  cadre.AjouterUneCheckBox("Second", {.Niveau = 1});
  // Position 0 puts this choice before the one already added. It is found by its name un, while
  // Second, which has none, is found by its text, whatever the case.
  cadre.AjouterUneCheckBox("Premier", {.Nom = "un", .Position = 0, .Checked = true});
  Montrer(boite);
  EXPECT_EQ(cadre.size(), QSize(418, 118));
  // Niveau 1 shifts the choice 8 pixels to the right, and 5 pixels separate the two rows.
  EXPECT_EQ(cadre.Choix("SECOND")->pos(), cadre.Choix("un")->geometry().bottomLeft() + QPoint(8, 5));
  EXPECT_EQ(cadre.Choix("un")->nextInFocusChain(), cadre.Choix("Second"));
  EXPECT_TRUE(cadre.GetCheckBoxChecked("un") && !cadre.GetCheckBoxChecked("inconnu"));
  cadre.Choix("un")->hide();
  EXPECT_EQ(cadre.GetNomCheckBox(1), "Second");
  cadre.SupprimerChoix("second");
  // un still exists but is hidden, and hidden choices are not counted.
  EXPECT_EQ(cadre.GetNbCheckBox(), 0);

  cadre.SetLargeur(600);
  // Forty line breaks need more room than the frame may take, so its height stops at 418 and the
  // scroll bar appears.
  cadre.SetTexteQuestion(std::string(40, '\n') + "Fin");
  EXPECT_EQ(cadre.size(), QSize(600, 418));
  EXPECT_TRUE(boite.Client().rect().contains(cadre.geometry()));
  EXPECT_TRUE(cadre.findChild<QScrollBar*>()->isVisible());
  cadre.AjouterUneCheckBox("En bas");
  Servir();
  // The last choice lies below the visible part; giving it the focus must scroll until the whole
  // of it shows.
  cadre.Choix("En bas")->setFocus(Qt::TabFocusReason);
  EXPECT_EQ(cadre.Choix("En bas")->visibleRegion().boundingRect(), cadre.Choix("En bas")->rect());
}

TEST_F(Boites, AWaitWindowCountsTracesAndAlwaysOffersAWayOut) {
  const auto fiche = CreerFichePatience(rouge, "Titre", "Texte", {.AvecJauge = true, .TracerALEnvers = true});
  fiche->Show();
  fiche->NombreOperations = 2'000'000'000;
  fiche->SetNumeroOperation(500'000'000);
  // 500 million out of 2 billion is 25 percent. Multiplying by 100 in 32 bits would overflow, so
  // the gauge must calculate with a wider type.
  EXPECT_EQ(fiche->findChild<QProgressBar*>()->value(), 25);
  fiche->Tracer("un\r\n");
  Ensuite([&] {
    auto* bouton = fiche->findChild<QPushButton*>();
    EXPECT_TRUE(bouton->isVisible());
    bouton->click();
  });
  fiche->TerminerTraitement();
  // TracerALEnvers puts the newest line on top, and the line break that came with "un" adds no
  // second one.
  EXPECT_EQ(fiche->findChild<QPlainTextEdit*>()->toPlainText(), "Fin de traitement\nun\n");
}

TEST_F(Boites, WaitWindowsServeNothingAndGoWhenTheTreatmentFails) {
  bool servi = false;
  // This task waits in the loop through the whole test; if a wait window served the loop, servi
  // would become true.
  boucle.Poster([&] { servi = true; });
  const auto echouer = [] {
    EXPECT_NE(QApplication::activeModalWidget(), nullptr);
    throw std::runtime_error("raté");
  };
  EXPECT_THROW(FairePatienter("Texte", echouer), std::runtime_error);
  EXPECT_THROW(FairePatienterSkinne("Texte", echouer), std::runtime_error);
  // Both exceptions reached the caller, and neither window stayed behind to block the program.
  EXPECT_EQ(QApplication::activeModalWidget(), nullptr);

  TQoCustomPatienceSkinnable progression(nullptr, rouge, "Texte");
  progression.Afficher();
  progression.SetValeurMax(8);
  progression.Progresser(2);
  progression.close();
  // The user cannot close the window while the work goes on; 2 steps out of 8 give the 25 checked
  // next.
  EXPECT_TRUE(progression.isVisible());
  EXPECT_EQ(progression.findChild<QProgressBar*>()->value(), 25);
  EXPECT_FALSE(servi);
}

TEST_F(Boites, AnErrorInsideAHandlerIsShownOnceAndAfterIt) {
  TDialogueAvecFenetres dialogue;
  std::string ordre;
  boucle.Poster([&] {
    // Three identical errors raised in one handler make a single box, which opens after the
    // handler has ended and "fin," is noted.
    for (int i = 0; i < 3; ++i) dialogue.Afficher("Essai", "panne");
    ordre += "fin,";
    boucle.Differer([&] {
      ordre += TexteOuvert();
      Repondre(QoBFermer);
    });
  });
  // "fin," has 4 characters, so the wait ends once the text of the box has been added.
  boucle.AttendreUtilisateur([&] { return ordre.size() > 4; });
  EXPECT_EQ(ordre, "fin,panne");
}

TEST_F(Boites, AFileIsReplacedOnlyWithConsentAndGetsItsExtension) {
  const QTemporaryDir dossier;
  ASSERT_TRUE(QFile(dossier.filePath("prise.cmx")).open(QFile::WriteOnly));
  Ensuite([&] {
    auto& nom = dynamic_cast<QLineEdit&>(*Ouverte().focusWidget());
    // "prise" meets the existing file once .cmx is added, and "nulle/part" names a folder that
    // does not exist. Escape answers the message each time, and the dialog stays open for another
    // name.
    for (const char* refuse : {"prise", "nulle/part"}) {
      nom.setText(refuse);
      // Queued before the click, because the click opens the second box and returns only when that
      // is answered.
      Ensuite([] { Repondre(QoBAucun); });
      Repondre(QoBOK);
    }
    nom.setText("libre");
    QTest::keyClick(&nom, Qt::Key_Return);
  });
  EXPECT_EQ(
      TQoDialogueFichiers::ChoisirFichierPourSauvegarde("", "Bases (*.cmx)|*.cmx", "Titre", DepuisQt(dossier.path())),
      DepuisQt(dossier.filePath("libre.cmx")));
}

TEST_F(Boites, ChoicesAreSetByNameAndAnUnknownNameChangesNothing) {
  TFrameNCheckBox cadre;
  int clics = 0;
  cadre.AjouterUnRadioButton("premier", {.Checked = true});
  cadre.AjouterUnRadioButton("second");
  for (const auto& [nom, connu] : {std::pair{"Second", true}, {"tiers", false}}) {
    // The choice leaves the group of premier before it is checked; in the same group, checking it
    // would uncheck premier.
    cadre.SetRadioButtonGroupe(nom, 2);
    cadre.SetCheckBoxOnClick(nom, [&] { ++clics; });
    cadre.SetCheckBoxChecked(nom, true);
    EXPECT_EQ(cadre.GetCheckBoxEnabled(nom), connu);
    cadre.SetCheckBoxEnabled(nom, false);
    EXPECT_FALSE(cadre.GetCheckBoxEnabled(nom));
    EXPECT_EQ(cadre.GetRadioButtonGroupe(nom), connu ? 2 : 0);
    EXPECT_EQ(cadre.GetCheckBoxOnClick(nom) != nullptr, connu);
  }
  // Checking the known choice calls its handler once, and the unknown name adds nothing.
  EXPECT_EQ(clics, 1);
  EXPECT_TRUE(cadre.GetCheckBoxChecked("premier") && cadre.GetCheckBoxChecked("second"));
}

TEST_F(Boites, ARefusedButtonIsNoAnswerEvenWhenTheBoxWasHiddenMeanwhile) {
  TQoConfirmation boite;
  // Hides the box, then returns false to refuse the closing. The answer must be No although Yes
  // was clicked.
  boite.OnCloseQuery = [&] { return boite.hide(), false; };
  Ensuite([] { Repondre(QoBYes); });
  EXPECT_EQ(boite.Afficher(), QoBNo);
}

TEST_F(Boites, ABoxIsNeverTooSmallForItsButtons) {
  TQoCustomBoiteDeDialogue boite(nullptr, {QoBCancel, QoBOK});
  Montrer(boite);
  boite.resize(10, 10);
  Servir();
  // The box was asked to shrink to 10 by 10 pixels, so it must have kept enough room for its
  // buttons.
  EXPECT_TRUE(boite.rect().contains(boite.Bouton(QoBCancel)->geometry()));
}

}  // namespace
