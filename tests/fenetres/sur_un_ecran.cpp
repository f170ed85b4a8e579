#include <QRegularExpression>

#include "tests/fenetres/devant_la_fenetre.h"
#include "types/textes/chaine.h"

// The programs as they are installed, on a real X server with a window manager. Nothing here counts on a delay: each
// gesture waits for a sign of the one before.

using testing::HasSubstr;

namespace {

class SurUnEcran : public DevantLaFenetre {
 protected:
  void SetUp() override {
    if (ExecuterCommande({"sh", "-c", "command -v Xvfb && command -v openbox && command -v xdotool"}).code != 0) {
      ASSERT_FALSE(std::getenv("SANS_SAUT")) << "Xvfb, openbox and xdotool are needed";
      GTEST_SKIP() << "Xvfb, openbox and xdotool are needed";
    }
    RepererLesControles();
    unsetenv("QT_QPA_PLATFORM");
    x.emplace(Processus::Depart{{"Xvfb", "-displayfd", "1", "-screen", "0", "800x800x24", "-noreset"}, dossier / "x"});
    Scruter([&] { return QString::fromStdString(x->Sortie()).contains(kNumeroEcran); });
    ecran = ":" + DepuisQt(kNumeroEcran.match(EnQt(x->Sortie())).captured(1));
    // Without mouse bindings: for them it holds each click until it has seen it, and keys overtake the click.
    const auto reglages = dossier / "openbox.xml";
    RemplacerFichier(reglages, "<openbox_config><mouse/></openbox_config>");
    gestionnaire.emplace(Processus::Depart{
        {"openbox", "--config-file", reglages, "--startup", "echo gestionnaire-pret"}, dossier / "openbox", "", ecran});
    Scruter([&] { return gestionnaire->Sortie().find("gestionnaire-pret") != std::string::npos; });
    principal.emplace(Processus::Depart{{SERVEUR, fichier, "--port", "0"}, dossier / "serveur"});
    TRegistre({site / "machine.reg", {}})
        .EcrireClef(Branche::Machine, R"(Software\Orsolen\Traces)", {{"EtatsClient", 1}});
    programme.emplace(Depart());
  }
  void TearDown() override {
    if (HasFailure() && programme) std::cerr << programme->Sortie();
    programme.reset();
    if (x) x->Arreter(SIGTERM);  // it removes its socket
  }
  Processus::Depart Depart() const {
    return {
        {PROGRAMME, "-ST", std::to_string(principal->PortApres("127.0.0.1:")), "-SA", "127.0.0.1"}, site, "", ecran};
  }

  // The same window without a screen tells where things are. Qt believes such a screen to be as large as that of SetUp.
  void RepererLesControles() {
    std::filesystem::create_directories(site);
    Jouer([&] {
      const auto dansLaFiche = [&](const QWidget& controle, QPoint point) { return controle.mapTo(&fiche(), point); };
      Identifier();
      champPort = dansLaFiche(Trouver<QLineEdit>("Port du site"), {60, 10});
      auto& publier = Trouver<QAbstractButton>("Publier le site");
      boutonPublier = dansLaFiche(publier, {publier.width() - 10, 10});
      Aller("UTILISATEURS");
      auto& liste = Trouver<ListeArticles>("Utilisateurs du serveur principal");
      ligneCreation = dansLaFiche(*liste.viewport(), EnQt(liste.CellRect(0, 1)).center());
      premiereLigne = dansLaFiche(*liste.viewport(), EnQt(liste.CellRect(0, 2)).center());
    });
  }

  static void Scruter(const std::function<bool()>& vrai) {
    for (const QDeadlineTimer limite(60'000); !vrai(); std::this_thread::sleep_for(std::chrono::milliseconds(20))) {
      if (limite.hasExpired()) throw std::runtime_error("waited in vain");
    }
  }
  std::string Xdo(std::vector<std::string> ordre) const {
    ordre.insert(ordre.begin(), {"env", "DISPLAY=" + ecran, "sh", "-c", R"(xdotool "$@" 2>/dev/null)", "sh"});
    return std::string(SansBlancsAutour(ExecuterCommande(ordre).sortie));
  }
  bool EstDevant(std::string_view titre) const { return Xdo({"getactivewindow", "getwindowname"}).starts_with(titre); }
  void AttendreDevant(std::string_view titre) const {
    Scruter([&] { return EstDevant(titre); });
  }
  void AttendreLEtat(const std::string& etat) const {
    const auto traces = site / "CxServeurHttp.Etats.traces";
    const QRegularExpression passage(EnQt("Passage de \\w+ \\S+ " + etat + "\\b"));
    Scruter([&] { return exists(traces) && QString::fromLatin1(LireFichier(traces).c_str()).contains(passage); });
  }
  void Pointer(QPoint point) const {
    Xdo({"mousemove", "--window", fenetre, std::to_string(point.x()), std::to_string(point.y())});
  }
  void CliquerEn(QPoint point) const {
    Pointer(point);
    Xdo({"click", "1"});
  }
  void Ecrire(const std::string& texte) const {
    Xdo({"type", texte});
    Xdo({"key", "Return"});
  }
  void SIdentifier() {
    AttendreLEtat("EnCoursDeSaisieDuLogin");
    AttendreDevant("CORMALEX");
    fenetre = Xdo({"getactivewindow"});
    Ecrire("spr");
    Xdo({"key", "Return", "Return"});
    AttendreLEtat("EnEdition");
  }
  std::uint16_t PublierSurUnAutrePort() const {
    const std::uint16_t port = PortLibre();
    CliquerEn(champPort);
    Xdo({"key", "ctrl+a"});
    Ecrire(std::to_string(port));
    CliquerEn(boutonPublier - QPoint(20, 0));  // a click that follows at the same place would make a double one
    Scruter([&] { return programme->Sortie().find("localhost:" + std::to_string(port)) != std::string::npos; });
    return port;
  }
  bool LeServeurConnait(std::string_view login) const {
    const auto copie = dossier / "copie";
    remove_all(copie);
    create_directory(copie);
    for (const char* nom : {"Ecole.cmx", "Ecole.profils"}) copy_file(dossier / nom, copie / nom);
    return OuvrirComptes(copie / "Ecole.cmx").Gestion().GetBaseXiUTI().Utilisateur.NumeroDeLoginEnClair(login) != 0;
  }

  const QRegularExpression kNumeroEcran{"^(\\d+)\n", QRegularExpression::MultilineOption};
  const std::filesystem::path site = dossier / "site";
  std::optional<Processus> x, gestionnaire, principal, programme;
  std::string ecran, fenetre;
  QPoint champPort, boutonPublier, ligneCreation, premiereLigne;
};

TEST_F(SurUnEcran, IdentifyPublishAndChangeThePortLent) {
  SIdentifier();
  const std::uint16_t premier = PublierSurUnAutrePort();
  EXPECT_THAT(Dialogueur(premier).Page("/test.html"), HasSubstr("200 OK"));
  CliquerEn(boutonPublier);
  AttendreDevant("Confirmation");
  Xdo({"key", "Return"});
  AttendreDevant("CORMALEX");
  Scruter([&] { return programme->Sortie().find("La publication est arrêtée") != std::string::npos; });
  const std::uint16_t second = PublierSurUnAutrePort();
  EXPECT_THAT(Dialogueur(second).Page("/test.html"), HasSubstr("200 OK"));
  EXPECT_ANY_THROW(Dialogueur(premier).Page("/test.html"));
  EXPECT_THAT(LireFichier(site / "CxServeurHttp.xcfg"), HasSubstr(std::to_string(second)));

  // Started again, without a display so that no box of its own comes in front, it brings this window back.
  Xdo({"windowminimize", "--sync", fenetre});
  Scruter([&] { return !EstDevant("CORMALEX"); });
  Processus::Depart encore = Depart();
  encore.Ecran.clear();
  EXPECT_EQ(Processus(encore).Arreter(0), 1);
  AttendreDevant("CORMALEX");
}

TEST_F(SurUnEcran, CreateAUserInPlaceAndDragHimOutLent) {
  SIdentifier();
  Xdo({"key", "alt+u"});
  CliquerEn(ligneCreation);
  // Over a slow network keys come in one go.
  kill(programme->Pid(), SIGSTOP);
  Ecrire("Abel");
  Ecrire("abel");
  kill(programme->Pid(), SIGCONT);
  Scruter([&] { return LeServeurConnait("abel"); });
  // The row follows the pointer once it has been held for a moment, which a busy machine may stretch.
  int tenue = 0;
  Scruter([&] {
    Pointer(premiereLigne);
    Xdo({"mousedown", "1", "sleep", std::to_string(++tenue), "mousemove_relative", "0", "30", "sleep", "0.3"});
    Pointer({premiereLigne.x(), -40});
    Xdo({"sleep", "0.3", "mouseup", "1", "sleep", std::to_string(tenue)});
    return EstDevant("Confirmation");
  });
  // A hold that came late may have taken the box itself: the first key then only ends its move.
  Scruter([&] {
    if (EstDevant("Confirmation")) Xdo({"key", "Return"});
    return !LeServeurConnait("abel");
  });
}

TEST_F(SurUnEcran, TheSiteAnswersAndSigtermEndsItUnderAnOpenBoxLent) {
  SIdentifier();
  const std::uint16_t port = PublierSurUnAutrePort();
  CliquerEn(boutonPublier);
  AttendreDevant("Confirmation");
  EXPECT_THAT(Dialogueur(port).Page("/test.html"), HasSubstr("200 OK"));
  EXPECT_EQ(programme->Arreter(SIGTERM), 0);
}

TEST_F(DevantLaFenetre, ADisplayThatDoesNotAnswerLeavesTheProgramWithoutWindows) {
  unsetenv("QT_QPA_PLATFORM");
  Processus programme({{PROGRAMME, "--", "--port", "0", "--base", fichier}, dossier / "site", "", ":9876"});
  EXPECT_THAT(Dialogueur(programme.PortApres("http://localhost:")).Page("/test.html"), HasSubstr("200 OK"));
  EXPECT_EQ(programme.Arreter(SIGTERM), 0);
}

}  // namespace
