/*
 * Checks the application of the HTTP server: one run at a time per folder, names, settings,
 * options and journal. The fixture points environment variables at a temporary folder before each
 * test body starts, so the language, the registry and the option files come from there. The last
 * two tests need no folder and do without the fixture.
 */
#include "application/application_serveur_http.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <fstream>
#include <thread>

#include "application/information_application.h"
#include "fondation/resultats/resultat.h"
#include "plateforme/fichiers/archive.h"
#include "plateforme/fichiers/fichiers.h"
#include "tests/application/dossier.h"

using testing::HasSubstr;

namespace {

// Keeps the messages apart, so that a test can check their number as well as their text; only the
// last title is kept.
struct DialogueMuet : TDialogueSansFenetre {
  void Afficher(std::string_view titre, std::string_view message) override {
    dernierTitre = titre;
    messages.emplace_back(message);
  }
  void Informer(std::string_view, std::string_view) override {}
  std::vector<std::string> messages;
  std::string dernierTitre;
};

class ApplicationServeurHttp : public testing::Test {
 protected:
  ApplicationServeurHttp() {
    setenv("ORSOLEN_DOSSIER", (dossier / "").c_str(), 1);
    setenv("ORSOLEN_REGISTRE_MACHINE", (dossier / "machine.reg").c_str(), 1);
    setenv("APPDATA", (dossier / "utilisateur").c_str(), 1);
    // The value of Defaut is the name of the archive written next, whose string the test of the
    // service description expects.
    std::ofstream(dossier / "Config.lng") << "Defaut=francais\n";
    EcrireArchive(dossier / "francais",
                  {{"CHAINES", "<chaine cle=\"ApplicationServeurHttpServiceDescription\">traduite</chaine>"}});
  }
  ~ApplicationServeurHttp() override {
    // Runs before the members are destroyed, so no variable is left pointing at the folder of a
    // finished test.
    for (const char* variable : {"ORSOLEN_DOSSIER", "ORSOLEN_REGISTRE_MACHINE", "APPDATA"}) unsetenv(variable);
  }
  // A file that switches this option of the table on.
  template <typename Table, typename Option>
  void Ecrire(Table&& table, Option option) {
    // The table is often a temporary built in the call, which the forwarding reference accepts and
    // lets this function change.
    table.*option = true;
    table.Initialiser();
    table.ToFile(dossier / "");
  }

  DossierDeTest dossier;
  DialogueMuet dialogue;
};

TEST_F(ApplicationServeurHttp, RunsOnceInAFolderAndForgetsItAtTheEnd) {
  const TCmdLine ligne({"CxServeurHttp"});
  TApplicationServeurHttp premiere(ligne, dialogue);
  premiere.GetBoucle().Poster([&] {
    // Runs inside the loop of the first application, while that one still occupies the folder; it
    // must give up with 1 and leave the first running.
    EXPECT_EQ(TApplicationServeurHttp(ligne, dialogue).Execute(), 1);
    premiere.Terminer();
  });
  EXPECT_EQ(premiere.Execute(), 0);
  EXPECT_THAT(dialogue.messages, testing::ElementsAre("CORMALEX.net ne peut être éxécuté qu'une seule fois."));
  EXPECT_EQ(dialogue.dernierTitre, "Exécution impossible");

  // The first object still exists here, so it is the end of its Execute, not its destructor, that
  // frees the folder.
  TApplicationServeurHttp suivante(ligne, dialogue);
  suivante.GetBoucle().Poster([&] { suivante.Terminer(); });
  EXPECT_EQ(suivante.Execute(), 0);
}

TEST_F(ApplicationServeurHttp, ItsServiceAndItsShortcutHaveTheirWholeNames) {
  TApplicationServeurHttp application(TCmdLine({"CxServeurHttp"}), dialogue);
  application.GetBoucle().Poster([&] { application.Terminer(); });
  application.Execute();
  // The text comes from the CHAINES entry that the fixture wrote.
  EXPECT_EQ(application.Service.Description, "traduite");
  setenv("XDG_DESKTOP_DIR", (dossier / "").c_str(), 1);
  EXPECT_TRUE(application.CreerRaccourci("2010/2011"));
  unsetenv("XDG_DESKTOP_DIR");
  // The slash of "2010/2011" would separate folders in a path, so the file name carries a hyphen
  // instead.
  EXPECT_TRUE(std::filesystem::exists(dossier / "CORMALEX.net - 2010-2011.desktop"));
}

TEST_F(ApplicationServeurHttp, TheCommandLineGoesOverTheSettings) {
  TRegistre registre(FichiersRegistre::ParDefaut(""));
  registre.EcrireClef(Branche::Machine, R"(Software\Orsolen\CORMALEX\8.0\Connexion)",
                      {{"Mode Connexion Serveur", 2}, {"Adresse IP du Serveur", "hote"}});
  TApplicationServeurHttp application(TCmdLine({"CxServeurHttp", "Lycée"}), dialogue);
  application.LireParametresReseau();
  // The profile comes from the command line and the host from the registry, while the port is
  // given by neither. The settings are turned back into arguments that keep all three.
  EXPECT_EQ(application.ParametresReseau.ConstruireParametresLigneDeCommande(application.ParametresReseau.NomProfil),
            (std::vector<std::string>{"-P", "Lycée", "-ST", "49300", "-SA", "hote"}));
}

TEST_F(ApplicationServeurHttp, SaysWhyNoServiceWasRemoved) {
  // Nothing was ever installed here, so the request fails with 1 and the dialogue gets the reason.
  EXPECT_EQ(TApplicationServeurHttp(TCmdLine({"CxServeurHttp", "--", "--desinstaller"}), dialogue).Execute(), 1);
  EXPECT_THAT(dialogue.messages, testing::ElementsAre(HasSubstr("il n'est pas installé")));
}

TEST_F(ApplicationServeurHttp, OnlyTheMainServerSaysThatItWorksAlone) {
  TApplicationServeurHttp application(TCmdLine({"CxServeurHttp"}), dialogue);
  using enum TypeInfoModeExclusif;
  EXPECT_FALSE(application.IsModeExclusifInfo(IME_ConsultationTemporaire));
  // Until a function is given the answer is false; afterwards it follows what the function
  // returns. TTraitementRequeteCx::Verifier asks the same question before it lets a page through.
  application.SuivreModeExclusif([] { return true; });
  EXPECT_TRUE(application.IsModeExclusifInfo(IME_ConsultationTemporaire));
  // Stays false although the function returns true: only the temporary consultation is reported.
  EXPECT_FALSE(application.IsModeExclusifInfo(IME_ExclusifOn));
}

TEST_F(ApplicationServeurHttp, DeveloperTablesCountInDebugModeOnly) {
  // Stands for the caller's agreement to debug mode; the last check of the test shows what a
  // refusal does.
  const auto oui = [](const std::string&) { return true; };
  Ecrire(TOptionsWrapperHttpCX(false), &TOptionsWrapperHttpCX::DoctypeSurEspaces);
  Ecrire(TOptionsWrapperCommunProduits(), &TOptionsWrapperCommunProduits::AutoriserMdpSprVide);
  // Both files are on disk, but only the common table counts: DoctypeSurEspaces reads as false
  // until the Debug option of the libraries is on.
  const TOptionsApplication options(dossier / "", oui);
  EXPECT_TRUE(options.CommunProduits.AutoriserMdpSprVide);
  EXPECT_FALSE(options.HttpCX.DoctypeSurEspaces || options.HttpCX.Debug || options.Debug.PageDebogageServiceWeb);
  EXPECT_EQ(options.Debug.LimiteNbMessagesNouveauCalculateur, 0);

  Ecrire(TOptionsWrapperLibrairies(), &TOptionsWrapperLibrairies::Debug);
  // A second object is needed, because the first was built before the Debug file was written.
  const TOptionsApplication debug(dossier / "", oui);
  EXPECT_TRUE(debug.HttpCX.DoctypeSurEspaces && debug.Debug.PageDebogageServiceWeb);
  // The limit goes from 0 to 2 by debug mode alone, as no file sets it.
  EXPECT_EQ(debug.Debug.LimiteNbMessagesNouveauCalculateur, 2);
  EXPECT_FALSE(debug.Debug.SauvegardeEnMinutes || TFonctionnaliteCX(debug.Debug).GestionDemandeReservation());
  // The Debug file is still there: a function that answers false is enough to keep the mode off.
  EXPECT_FALSE(TOptionsApplication(dossier / "", [](const std::string&) { return false; }).ModeDebug);
}

TEST_F(ApplicationServeurHttp, TracesRefusedOperationsWhenAsked) {
  TApplicationServeurHttp application(TCmdLine({"CxServeurHttp"}), dialogue);
  application.Journal.SetAvecJEW(false);
  // Raises a refusal and swallows the exception it expects, so that the callback goes on to the
  // next case.
  const auto refuser = [](const char* message) {
    EXPECT_THROW(DeclencherException(std::make_shared<TErreur>(message)), EResultat);
  };
  application.GetBoucle().Poster([&] {
    TOptionsWrapperLibrairies& options = application.Options.Librairies;
    // Comes before the option is set, so this text must not be found in the journal.
    refuser("sans trace");
    options.ResultatBaseTracer = true;
    refuser("avec trace");
    // Tracing is on, yet a refusal raised in another thread must leave no entry. The join keeps
    // the options from changing while that thread runs.
    std::thread(refuser, "ailleurs").join();
    options.ResultatBaseTracerPileAppel = true;
    options.ResultatBaseProfondeurPileAppels = 1;
    refuser("avec pile");
    application.Terminer();
  });
  EXPECT_EQ(application.Execute(), 0);
  // Read only after Execute has returned, when the application has finished its run.
  const std::string journal = LireFichier(application.Journal.GetJournalHTML().NomFichier());
  // The second field is empty because the call stack is not asked for yet.
  EXPECT_THAT(journal, HasSubstr("\"Opération refusée : avec trace\", \"\""));
  // With a depth of 1 exactly one call is listed: the pattern allows a single '@' before the
  // closing quote. The four backslashes match one in the journal, where the line break is written
  // as an escape.
  EXPECT_THAT(journal, testing::ContainsRegex("avec pile\", \"\\\\n 1 : @[^@]*\""));
  EXPECT_THAT(journal, testing::Not(testing::ContainsRegex("sans trace|ailleurs")));
}

TEST(InformationApplication, VersionsAreShownByTheirSchoolYear) {
  const TInformationApplicationCX& information = GetInformationApplicationCX();
  using enum TypeApplicationReseau;
  // The leading 8 becomes 2010 and the three other numbers follow the dash. Further down, 3 stays
  // as it is, and a count of 2 leaves out the last number of 3.2.1.
  EXPECT_EQ(information.StrVersionCX({"", 8, 0, 6, 7}, 4, false, true, AR_Defaut), "CORMALEX  2010 - 0.6.7");
  EXPECT_EQ(information.StrVersionCX(0, true, true, AR_Defaut), "CORMALEX.net");
  EXPECT_EQ(information.StrVersionCX(0, true, true, AR_Serveur), "Serveur CORMALEX");
  EXPECT_EQ(information.StrVersionCX({"", 3, 2, 1}, 2, false, true, AR_Defaut), "CORMALEX  3.2");
  EXPECT_EQ(information.StrVersionCX({"", 9, 1}, 1, false, false, AR_Defaut), "  9 - 1");
}

TEST(ParametresDeveloppeur, RefuseWhatTheyDoNotKnow) {
  const auto lire = [](std::vector<std::string> parametres) {
    // The program name and "--" go in front, so each case lists only the developer parameters. The
    // vector is a copy, which leaves the caller's list intact for the failure message.
    parametres.insert(parametres.begin(), {"CxServeurHttp", "--"});
    return ParametresDeveloppeur(TCmdLine(parametres));
  };
  EXPECT_EQ(lire({"--port", "8080", "--base", "a.cx"}).Port, 8080);
  EXPECT_EQ(lire({"--base", "a.cx"}).Base, "a.cx");
  for (const std::vector<std::string>& faux :
       {std::vector<std::string>{"--port"}, {"--port", "70000"}, {"--port", "8x"}, {"8080"}}) {
    EXPECT_THROW(lire(faux), EParametreInconnu) << testing::PrintToString(faux);
  }
}

}  // namespace
