/*
 * Drives the client's state machine with a pilot that records what it is asked and answers as each
 * test decides. Avancer queues states, steps the machine until nothing is left, and returns the
 * states entered. News that a link would bring, such as a controller found, is queued by the
 * tests. The journal of the pilot and the list of states thus show the two sides of the same path.
 */
#include "application/client/machine_etat_client.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

#include <set>

#include "plateforme/fichiers/fichiers.h"
#include "tests/application/dossier.h"

using enum TypeEtatClient;

namespace {

// Notes what it is asked to do, and answers as a link would.
class PiloteDeTest : public IPiloteLiaison, public TPiloteSansFenetre, public IOngletsClient {
 public:
  // The pilot is handed to its own base before the members below are built, so that base may keep
  // the reference but must not call it yet.
  explicit PiloteDeTest(Boucle& boucle)
      : TPiloteSansFenetre(boucle, *this, {std::chrono::milliseconds(1), std::chrono::milliseconds(4)}) {}

  const TParametresReseauClientCx& ParametresReseau() const override { return parametres; }
  bool EnErreur(Pair pair) const override { return erreurs.contains(pair); }
  bool CompteRefuse() const override { return false; }
  void EffacerErreurs() override { erreurs.clear(); }
  void Connecter(Pair pair, Protocole protocole) override {
    Noter(fmt::format("connecter {} {}", Nom(pair), protocole == Protocole::Udp ? "udp" : "tcp"));
    // Called after the note, so a test can make the attempt fail or end the loop and the attempt
    // is still recorded.
    if (connexion) connexion(pair);
  }
  void Deconnecter(Pair pair) override { Noter(fmt::format("déconnecter {}", Nom(pair))); }
  void DemanderInfosProfilsServeurs() override {
    Noter("profils");
    // Lets a test act, or throw, while the machine is in the middle of a step.
    if (pendantLesProfils) pendantLesProfils();
  }
  void OuvrirProfil(std::string_view nom) override {
    Noter(fmt::format("ouvrir {}", nom));
    // Answers at once, as if the server had been chosen; with an empty name nothing is requested,
    // so the machine does not go on to a server.
    if (!nom.empty()) machine->DemanderPassageEtat(EHC_ServeurSelectionne);
  }
  void NoterProfilEnCours() override {}
  void NoterUtilisateurConnecte() override {}
  bool EnvoyerIdentification(Pair pair) override {
    Noter(fmt::format("login {}", Nom(pair)));
    // True leaves the machine waiting in EnCoursDeLogin for the answer; false means that the user
    // is already logged in, and it goes on to Logue by itself.
    return identifie;
  }
  void DemanderBase() override { Noter("base"); }
  void Publier() override { Noter("publier"); }
  void ReglerFenetre(const ReglageFenetre& reglage) override { fenetre = reglage; }
  IOngletsClient* Onglets() override { return this; }

  bool EstActif(std::string_view onglet) const override { return onglets.contains(std::string(onglet)); }
  void Activer(std::string_view onglet, bool actif) override {
    // emplace and erase return different types, so both are cast to void to fit in one conditional
    // expression.
    actif ? static_cast<void>(onglets.emplace(onglet)) : static_cast<void>(onglets.erase(std::string(onglet)));
  }
  void PermuterSurAffichage(std::string_view, std::string_view) override {}
  bool PermuterSur1erAffichageAccessible() override { return false; }
  void Rafraichir() override {}

  // Not owned. The fixture sets it before the machine starts, as OuvrirProfil uses it without a
  // test for null.
  IMachineEtatClient* machine = nullptr;
  TParametresReseauClientCx parametres;
  std::set<Pair> erreurs;
  std::function<void(Pair)> connexion;
  std::function<void()> pendantLesProfils;
  bool identifie = true;
  ReglageFenetre fenetre;
  // Starts on the connection tab; once the base is published only "PRM_PUB" must be left.
  std::set<std::string> onglets{"PRM_CNX"};
  std::string journal;

 private:
  static const char* Nom(Pair pair) { return pair == Pair::Serveur ? "serveur" : "contrôleur"; }
  void Noter(std::string_view texte) { journal += fmt::format("{}{}", journal.empty() ? "" : ", ", texte); }
};

class MachineEtatClient : public testing::Test {
 protected:
  MachineEtatClient() {
    pilote.machine = &machine;
    machine.Demarrer(pilote, pilote, false);
  }
  // Until nothing is left to do; the states passed through.
  std::string Avancer(std::initializer_list<TypeEtatClient> demandes = {}) {
    for (const TypeEtatClient etat : demandes) machine.DemanderPassageEtat(etat);
    // Each call that returns false has entered one state, which is read at once; true means that
    // nothing is left to do, and the state is not noted again.
    TypeSuiteEtatsClient passes;
    while (!machine.FaireSelonEtat()) passes.push_back(machine.GetEtatCourant());
    return TexteSuiteEtatsClient(passes);
  }

  // The order of these members matters: the trace takes its path from the folder, and the machine,
  // built last from the loop and the trace, is destroyed first.
  DossierDeTest dossier;
  // Entries carry no date, so that the file can be compared word for word.
  TTraceSimple trace{
      {.nom = "EtatsClient", .journal = {.fichier = dossier / "Etats.traces"}, .datee = false, .controle = false}};
  Boucle boucle;
  PiloteDeTest pilote{boucle};
  TImplMachineEtatServeurHttp machine{boucle, trace};
};

TEST_F(MachineEtatClient, FromTheSearchToThePublication) {
  // The profile name lets the machine go past the controller: the pilot selects a server only for
  // a name that is not empty.
  pilote.parametres.NomProfil = "Lycée";
  EXPECT_EQ(Avancer(), "DeconnecteDuControleur - EnRechercheDuControleur");
  // Three states are requested and six are entered. After the profiles are asked for, the machine
  // moves to PretAChargerPlanning, OuvrirProfil requests ServeurSelectionne, and the connection to
  // the server follows.
  EXPECT_EQ(Avancer({EHC_ControleurTrouve, EHC_ConnecteAuControleur, EHC_ConnexionControleurPrete}),
            "ControleurTrouve - ConnecteAuControleur - ConnexionControleurPrete - PretAChargerPlanning - "
            "ServeurSelectionne - EnCoursDeConnexionAuServeur");
  EXPECT_TRUE(pilote.fenetre.patience && !pilote.fenetre.active);
  EXPECT_EQ(Avancer({EHC_ConnecteAuServeur, EHC_ConnexionServeurPrete}),
            "ConnecteAuServeur - ConnexionServeurPrete - EnCoursDeSaisieDuLogin");
  EXPECT_TRUE(pilote.fenetre.identification);  // the user enters his login
  // Queued by hand, as the machine cannot know the login the first time; further down it enters
  // this state unaided.
  EXPECT_EQ(Avancer({EHC_LoginSaisi}), "LoginSaisi - EnCoursDeLogin");
  EXPECT_EQ(Avancer({EHC_Logue}), "Logue - EnCoursDeChargementBase");
  EXPECT_EQ(Avancer({EHC_BaseChargee}), "BaseChargee - EnEdition");
  EXPECT_EQ(pilote.journal,
            "connecter contrôleur udp, profils, ouvrir Lycée, connecter serveur tcp, profils, login serveur, base, "
            "publier");
  EXPECT_EQ(pilote.onglets, std::set<std::string>{"PRM_PUB"});

  // From now on the login is known: the server that comes back finds it without the user.
  EXPECT_EQ(Avancer({EHC_ConnexionServeurPrete}),
            "ConnexionServeurPrete - EnCoursDeSaisieDuLogin - LoginSaisi - EnCoursDeLogin");
  pilote.identifie = false;  // already logged in
  EXPECT_EQ(Avancer({EHC_LoginSaisi}), "LoginSaisi - EnCoursDeLogin - Logue - EnCoursDeChargementBase");
}

TEST_F(MachineEtatClient, TheConnectionDependsOnSettingsAndErrors) {
  const auto essayer = [&](TypeModeConnexion mode, bool udp, const char* port, std::set<Pair> erreurs) {
    pilote.parametres.ModeConnexion = mode;
    pilote.parametres.ParametresConnexionAuControleur.RechercheUdpActivee = udp;
    pilote.parametres.ParametresConnexionAuServeur.PortTcpServeur = port;
    pilote.erreurs = std::move(erreurs);
    // Drops what earlier attempts did, so the result shows only what these settings lead to.
    pilote.journal.clear();
    Avancer({EHC_DeconnecteDuControleur});
    return pilote.journal;
  };
  using enum TypeModeConnexion;
  // Only the error of the side to be reached counts: in controller mode an error of the server
  // does not prevent the attempt.
  EXPECT_EQ(essayer(MC_Controleur, false, "49300", {Pair::Serveur}), "connecter contrôleur tcp");
  EXPECT_EQ(essayer(MC_Controleur, true, "49300", {Pair::Controleur}), "déconnecter contrôleur");
  // The UDP setting is on but concerns the controller only, so the server is still reached by TCP.
  EXPECT_EQ(essayer(MC_Serveur, true, "49300", {}), "connecter serveur tcp");
  EXPECT_EQ(essayer(MC_Serveur, true, "49300", {Pair::Serveur}), "déconnecter contrôleur");
  // Port "0" has the same effect as an error: no connection is tried and the search is suspended.
  EXPECT_EQ(essayer(MC_Serveur, true, "0", {}), "déconnecter contrôleur");
  EXPECT_EQ(machine.GetEtatCourant(), EHC_RechercheControleurSuspendue);
}

TEST_F(MachineEtatClient, RequestsQueueOnceAndEachCallEntersOne) {
  Avancer();
  machine.DemanderPassageEtat(EHC_EnRechercheDuControleur);  // the current one
  EXPECT_TRUE(machine.FaireSelonEtat());
  // Switched on only now, so the file begins with the requests below and not with the start of the
  // machine.
  trace.Activer(1);
  machine.DemanderPassageEtat(EHC_Delogue);
  // Already waiting, so it is not queued again, and the trace shows a single request for it.
  machine.DemanderPassageEtat(EHC_Delogue);
  machine.DemanderPassageEtat(EHC_ADeloguer);
  machine.ForcerChangementEtatClient();  // others wait: no effect
  EXPECT_EQ(Avancer(), "Delogue - ADeloguer");
  // The queue is empty now, so the current state is entered a second time; this is the one call of
  // the two that the trace shows.
  machine.ForcerChangementEtatClient();
  EXPECT_EQ(Avancer(), "ADeloguer");
  trace.Vider();
  EXPECT_EQ(LireFichier(dossier / "Etats.traces"),
            "Demande de passage à Delogue\r\nListe des états transitoires : Delogue\r\n"
            "Demande de passage à ADeloguer\r\nListe des états transitoires : Delogue - ADeloguer\r\n"
            "Passage de EnRechercheDuControleur à Delogue\r\nListe des états transitoires : ADeloguer\r\n"
            "Passage de Delogue à ADeloguer\r\nListe des états transitoires : \r\n"
            "ForcerChangementEtatClient ()\r\n"
            "Passage de ADeloguer à ADeloguer\r\nListe des états transitoires : \r\n");
}

TEST_F(MachineEtatClient, NoStateIsEnteredWhileTheControllerAnswers) {
  pilote.pendantLesProfils = [&] {
    machine.DemanderPassageEtat(EHC_DeconnecteDuControleur);  // the link breaks meanwhile
    // A step is under way, so the inner call enters nothing and returns true, although a state is
    // waiting in the queue.
    EXPECT_TRUE(machine.FaireSelonEtat());
    EXPECT_EQ(machine.GetEtatCourant(), EHC_ConnexionControleurPrete);
    throw std::runtime_error("link");
  };
  Avancer();
  machine.DemanderPassageEtat(EHC_ConnexionControleurPrete);
  EXPECT_THROW(machine.FaireSelonEtat(), std::runtime_error);
  // The failure does not stop the machine, and the news of the link has the last word.
  EXPECT_EQ(Avancer(), "PretAChargerPlanning - DeconnecteDuControleur - DelogueDuControleur - EnRechercheDuControleur");
}

TEST_F(MachineEtatClient, WithoutWindowsAFailedConnectionIsTriedAgain) {
  pilote.parametres.ModeConnexion = TypeModeConnexion::MC_Serveur;
  int essais = 0;
  // The first two attempts fail as a broken link would, with an error on record and a request to
  // suspend. The third ends the loop.
  pilote.connexion = [&](Pair pair) {
    if (++essais == 3) return boucle.Terminer();
    pilote.erreurs.insert(pair);
    machine.DemanderPassageEtat(EHC_SuspendreRechercheControleur);
  };
  // Nobody calls Avancer here: the loop alone must step the machine and try again. Since a
  // recorded error prevents an attempt, reaching three also shows that the errors are cleared in
  // between.
  boucle.Executer();
  EXPECT_EQ(essais, 3);
}

}  // namespace
