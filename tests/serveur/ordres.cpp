// What the main server does for whom.
#include <sys/ioctl.h>

#include <atomic>
#include <thread>

#include "liaison/ordres/auto_test.h"
#include "liaison/ordres/notifications.h"
#include "liaison/utilisateurs/ordres.h"
#include "plateforme/reseau/noms.h"
#include "plateforme/reseau/prises.h"
#include "plateforme/reseau/prises_systeme.h"
#include "services/interfaces/planning/site.h"
#include "tests/serveur/deux_bouts.h"

using testing::HasSubstr;
using namespace std::chrono_literals;

namespace {

struct OrdresAuServeur : DeuxBouts {
  OrdresAuServeur() {
    anonyme.DemarrerConnexionAuServeur("127.0.0.1", std::to_string(port));
    Attendre([&] { return anonyme.IdentProfilServeur() != 0; });
  }
  static std::string Refus(TOrdreReseau&& ordre, TInterlocuteur& serveur) {
    const IResultat erreur = ordre.Executer(serveur);
    return erreur ? erreur->GetMessage() : "";
  }
  Descripteur Appeler(TIPAddress depuis) const {
    Descripteur prise = OuvrirPrise(SOCK_STREAM | SOCK_NONBLOCK);
    AttacherPrise(prise, depuis, 0);
    const sockaddr_in adresse = EnSockaddr(TIPAddress::Loopback(), port);
    connect(prise.Numero(), reinterpret_cast<const sockaddr*>(&adresse), sizeof(adresse));
    return prise;
  }
  // Whether somebody who logs in keeps his place, when all are taken and others come, each from another address.
  bool GardeSaPlace(TIPAddress qui, Cardinal nouveaux) {
    constexpr Cardinal kAvant = 260;
    std::vector<Descripteur> etrangers;
    for (Cardinal i = 0; i <= kAvant + nouveaux; ++i) {
      etrangers.push_back(Appeler(i == kAvant ? qui : TIPAddress(0x7F000100 + i)));
      Rattraper(client);
    }
    std::array<char, 1 << 12> recu;
    std::ptrdiff_t lus = 1;
    while (lus > 0) lus = Recevoir(etrangers[kAvant], recu.data(), recu.size());
    return lus != kPriseFermee;
  }

  Hote programme;
  TQoClient anonyme{client.Liens, programme, GP_ServeurHttp, GetInformationApplicationCX().Version};
};

TEST_F(OrdresAuServeur, TheSelfTestComesBackInStep) {
  Relier();
  SuiviTestOrdres suivi;
  suivi.PreparerTest();
  client.Net.Interlocuteurs.Programme.Offrir(suivi);
  TPremierOrdre retarde;
  retarde.Lancer({.Identificateur = 1, .Retard = 1ms}, client.Serveur(), boucle);
  TDeuxiemeOrdre().Lancer({.Identificateur = 2, .Synchrone = false, .Exception = true}, client.Serveur(), boucle);
  ASSERT_TRUE(Attendre([&] { return suivi.TestTermine(); }));
  suivi.PreparerTest();
  TDeuxiemeOrdre().Lancer({.Identificateur = 3, .Synchrone = false, .TempsExecutionServeur = 2}, client.Serveur(),
                          boucle);
  TTroisiemeOrdre().Lancer({.Identificateur = 4, .Exception = true}, client.Serveur(), boucle);
  EXPECT_TRUE(suivi.TestTermine());
  EXPECT_THAT(suivi.Traces, testing::ElementsAre("Démarrage ...", "Traitement de l'ordre n° 3",
                                                 "  Envoi asynchrone de l'ordre n° 3 (TDeuxiemeOrdre)",
                                                 "  Traitement de l'ordre n° 4",
                                                 "    Envoi synchrone de l'ordre n° 4 (TTroisiemeOrdre)",
                                                 "    Réception de la réponse de l'ordre n° 3 (TDeuxiemeOrdre)",
                                                 "  Exception sur l'excécution de l'ordre n° 4 (TTroisiemeOrdre)"));
}

TEST_F(OrdresAuServeur, WhoSearchesWithoutEndIsAnsweredNowAndThen) {
  TCommunicationUdp insistant(client.Liens), autre(client.Liens);
  int reponses = 0;
  bool fini = false;
  insistant.DefinirOrdreReseau(CM_ENVOYER_HOST, [&] { ++reponses; });
  autre.DefinirOrdreReseau(CM_ENVOYER_HOST, [&] { fini = true; });
  insistant.Activer({TIPAddress::Loopback(), 0});
  autre.Activer({TIPAddress(0x7F000003), 0});
  for (int i = 0; i < 200; ++i) insistant.EnvoyerOrdre({TIPAddress::Loopback(), port}, {}, CM_DEMANDER_HOST);
  autre.EnvoyerOrdre({TIPAddress::Loopback(), port}, {}, CM_DEMANDER_HOST);
  EXPECT_TRUE(Attendre([&] { return fini; }));
  EXPECT_GT(reponses, 0);
  EXPECT_LT(reponses, 100);
}

TEST_F(OrdresAuServeur, NoClientPutsTheServerToSleep) {
  Relier();
  TPremierOrdre ordre;
  ordre.TempsExecutionServeur = 3'600'000;
  const auto debut = Boucle::Horloge::now();
  EXPECT_EQ(ordre.Executer(client.Serveur()), nullptr);
  EXPECT_LT(Boucle::Horloge::now() - debut, 4s);
}

TEST_F(OrdresAuServeur, NoServerPutsAClientToSleep) {
  Relier();
  TPremierOrdre ordre;
  ordre.TempsExecutionServeur = 1;
  ordre.Executer(serveur->Lien.TousLogues);
  Rattraper(client);
  EXPECT_THAT(client.Journal.Texte, HasSubstr("ne traite pas cet ordre"));
}

TEST_F(OrdresAuServeur, CommandsBeforeTheBaseDoNotFillTheJournal) {
  OrdreModification ordre(serveur->NetBase.NetXiParNom("SITE")->CreerCommande(T_NetCommande::S, 1));
  EXPECT_ANY_THROW(ordre.TraiterLocalement({client.Net.Interlocuteurs.Programme}));
  EXPECT_EQ(client.Journal.Texte, "");
}

TEST_F(OrdresAuServeur, BeforeTheLoginOnlyTheProfilesAreGiven) {
  struct TOrdreInconnu : TPremierOrdre {
    std::string_view NomClasse() const override { return "TOrdreInconnu"; }
  };
  EXPECT_THAT(Refus(TOrdreInconnu(), anonyme.Interlocuteur), HasSubstr("TORDREINCONNU"));
  EXPECT_THAT(Refus(TPremierOrdre(), anonyme.Interlocuteur), HasSubstr("pas permis"));
  EXPECT_THAT(Refus(TCommandeRecupererBaseUtilisateurs(false), anonyme.Interlocuteur), HasSubstr("pas permis"));
  EXPECT_EQ(Refus(TCommandeRecupererBaseUtilisateurs(true), anonyme.Interlocuteur), "");
  EXPECT_FALSE(anonyme.SauverStream(StreamBase));

  bool refuse = false;
  anonyme.Flux.SurStreamRefuse = [&](TypeGenreStream) { refuse = true; };
  anonyme.SocketTcp.EnvoyerOrdre(CM_DEMANDER_LOGIN, {anonyme.IdentProfilServeur(), DemandeAdmin});
  anonyme.DemanderStream(StreamBase);
  EXPECT_TRUE(Attendre([&] { return refuse; }));

  serveur->Lien.Traiter([&] { serveur->Comptes.DefinirAdministrateur("web", "secret"); });
  serveur->Lien.Traiter([&] { serveur->Base.Site.Creer([](TypeSite& site) { site.Nom = "Nord"; }); });
  anonyme.AdresserRequeteAuServeur(0, 0, "");
  for (const auto& trace : client.Liens.Protocole.Traces()) EXPECT_NE(trace.OrdreID, CM_ENVOYER_OrdreReseau.OrdreID);
}

TEST_F(OrdresAuServeur, AnOrderInTheClearHasNoLogin) {
  Relier();
  TCommunicationTcp& lien = client.Net.ClientDonnees.SocketTcp;
  const auto combien = [&] { return std::ranges::count(journal.Texte, '\n'); };
  const auto avant = combien();
  lien.InitialiserInfosFlux();
  TCommandeRecupererBaseUtilisateurs(false).Executer(client.Serveur(), 0, TComportementAsynchrone);
  ASSERT_TRUE(Attendre([&] { return combien() > avant; }));
  EXPECT_THAT(journal.Texte, HasSubstr("TCommandeRecupererBaseUtilisateurs n'est pas permis"));
}

TEST_F(OrdresAuServeur, NoClientSendsCommandsOrWorksAlone) {
  Relier();
  const Cardinal site = serveur->Base.Site.FNumeroSitePrincipal;
  TNotificationsReseau notifications;
  notifications.AjouterSousCommande(std::make_shared<OrdreModification>(
      serveur->NetBase.NetXiParNom(serveur->Base.Site.GetDeclaration().nom)->CreerCommande(T_NetCommande::S, site)));
  EXPECT_THAT(Refus(std::move(notifications), client.Serveur()), HasSubstr("pas permis"));
  TQoClient& lien = client.Net.ClientDonnees;
  EXPECT_FALSE(lien.ActiverTraitementLong("import") || lien.LibererModeExclusif(true, {}, true));
  EXPECT_TRUE(CopieEgale());
}

TEST_F(OrdresAuServeur, AServiceRunsWithTheRightsOfItsCaller) {
  TComptesServeur& comptes = serveur->Comptes;
  comptes.DefinirAdministrateur("lecteur", "secret");
  Relier("lecteur", "secret");
  Cardinal numero = 0;
  EXPECT_EQ(Acceder<IServiceSite>(client.Base).Creer("Nord", 0, numero), nullptr);

  Cardinal appelant = 0;
  const auto abonne = serveur->Base.Publisher().AbonnerXiCS(
      [&](TypeEvenement, const void*) { appelant = serveur->Connecte.GetIdent(); }, "TXiSite");
  Acceder<IServiceSite>(client.Base).ModifierCouleur(numero, 0xFF);
  const TXiUtilisateur& utilisateurs = comptes.Gestion().GetBaseXiUTI().Utilisateur;
  EXPECT_EQ(appelant, utilisateurs.NumeroEnIdent(utilisateurs.NumeroDeLoginEnClair("lecteur")));
  EXPECT_EQ(serveur->Connecte.GetIdent(), 0u);
}

TEST_F(OrdresAuServeur, EachAccountHasItsCopyOnceTheServerHasStarted) {
  serveur->Comptes.DefinirAdministrateur("anne", "secret");
  DemarrerServeur();
  const TXiUtilisateur& utilisateurs = serveur->Comptes.Gestion().GetBaseXiUTI().Utilisateur;
  for (const char* login : {"SPR", "anne"}) {
    EXPECT_NE(serveur->Base.CopieUtilisateur.GetCopieUtilisateurDeNoOriginal(utilisateurs.NumeroDeLoginEnClair(login)),
              0u);
  }
}

TEST_F(OrdresAuServeur, SavingFoldsTheCommandsIntoTheFile) {
  Relier();
  Changer([&] { serveur->Base.Site.Creer([](TypeSite& site) { site.Nom = "Nord"; }); });
  EXPECT_NE(LireFichier(fichier).find("CMD"), std::string::npos);
  EXPECT_TRUE(client.Net.Fichier().EnregistrerLaBaseCourante());
  EXPECT_EQ(LireFichier(fichier).find("CMD"), std::string::npos);
  DemarrerServeur();
  EXPECT_NE(serveur->Base.Site.NumeroArticleDeNom("Nord"), 0u);
}

TEST_F(OrdresAuServeur, StrangersMakeRoomForEachOtherAndNotAtAClientsCost) {
  Relier();
  const Descripteur voisin = Appeler(TIPAddress(0x7F000002));  // somebody who types his password elsewhere
  std::vector<Descripteur> etrangers;
  for (int i = 0; i < 270; ++i) {
    etrangers.push_back(ConnecterTcp(TIPAddress::Loopback(), port));
    Rattraper(client);
  }
  EXPECT_EQ(serveur->Lien.NombreClients(), 257u);
  std::array<char, 1 << 12> recu;
  while (const auto lus = Recevoir(voisin, recu.data(), recu.size())) ASSERT_NE(lus, kPriseFermee);
  EXPECT_TRUE(client.Net.EstAJour());
}

TEST_F(OrdresAuServeur, StrangersOfManyAddressesLeaveEverybodyTheTimeToLogIn) {
  Relier();
  EXPECT_TRUE(GardeSaPlace(TIPAddress(0x7F000002), 200));
}

TEST_F(OrdresAuServeur, NobodyOnTheServersMachineKeepsOtherMachinesOut) {
  const auto locales = AdressesLocales();
  const auto reseau = std::ranges::find_if_not(locales, &TIPAddress::IsLoopback);
  if (reseau == locales.end()) GTEST_SKIP() << "this machine is in no network";
  Relier();
  EXPECT_TRUE(GardeSaPlace(*reseau, 300));
}

TEST_F(OrdresAuServeur, LittleIsHeldForAStrangerWhoDoesNotRead) {
  const Descripteur muet = OuvrirPrise(SOCK_STREAM);
  ReglerPrise(muet, SOL_SOCKET, SO_RCVBUF, 4096);  // else his own system takes it all
  const sockaddr_in adresse = EnSockaddr(TIPAddress::Loopback(), port);
  connect(muet.Numero(), reinterpret_cast<const sockaddr*>(&adresse), sizeof(adresse));
  Octets demandes;
  while (demandes.size() < 200'000) {
    demandes += ComposerEnveloppe(CM_DEMANDER_HOST.OrdreID, {}, "", "", EffortZlib::Aucun);
  }
  std::size_t tenus = 0;
  const auto abonne = serveur->Liens.Protocole.SurChangement.Add([&] { tenus += sizeof(TypeEnvoiHostServeur); });
  Envoyer(muet, demandes);
  EXPECT_TRUE(Attendre([&] { return tenus > 0 && serveur->Lien.NombreClients() == 1; }));
  EXPECT_LT(tenus, 600'000u);
}

// The bytes that wait in this program's end of a connection.
int NonLus(std::uint16_t portDuPair) {
  int nombre = 0;
  for (int prise = 0; prise < 1000; ++prise) {
    sockaddr_in pair{};
    socklen_t taille = sizeof(pair);
    if (getpeername(prise, reinterpret_cast<sockaddr*>(&pair), &taille) < 0) continue;
    if (ntohs(pair.sin_port) == portDuPair) ioctl(prise, FIONREAD, &nombre);
  }
  return nombre;
}

TEST_F(OrdresAuServeur, TheSystemHoldsLittleOfWhatAStrangerSends) {
  const Descripteur bavard = ConnecterTcp(TIPAddress::Loopback(), port);
  std::atomic_bool ecoute = true;
  std::thread envoi([&] {
    const Octets bruit(1 << 20, '?');  // is read at once, for which the system would hold more and more
    while (Envoyer(bavard, bruit) > 0 || ecoute) continue;
  });
  const auto limite = boucle.Minuterie(300ms, false, [&] { ecoute = false; });
  boucle.AttendreQue([&] { return !ecoute; });
  envoi.join();
  EXPECT_LT(NonLus(PortLocal(bavard)), 300'000);
}

TEST_F(OrdresAuServeur, NothingLargeIsReadForAStranger) {
  TNotificationsReseau ordre;
  for (int i = 0; i < 200; ++i) ordre.AjouterSousCommande(std::make_shared<TPremierOrdre>());
  journal.Texte.clear();
  ordre.Executer(anonyme.Interlocuteur, 0, TComportementAsynchrone);
  ASSERT_TRUE(Attendre([&] { return !journal.Texte.empty(); }));
  EXPECT_THAT(journal.Texte, HasSubstr("Trame illisible ignorée"));
}

TEST_F(OrdresAuServeur, NobodyWaitsForStrangers) {
  Relier();
  Octets ordres;
  while (ordres.size() < 50'000) {
    ordres += ComposerEnveloppe(CM_ANNULER_LOGIN.OrdreID, {}, "", "", EffortZlib::Aucun);
  }
  int entendus = 0;
  const auto abonne = serveur->Liens.Protocole.SurChangement.Add(
      [&] { entendus += serveur->Liens.Protocole.Traces().back().OrdreID == CM_ANNULER_LOGIN.OrdreID; });
  std::vector<Descripteur> etrangers;
  for (int i = 0; i < 50; ++i) Envoyer(etrangers.emplace_back(ConnecterTcp(TIPAddress::Loopback(), port)), ordres);
  ASSERT_TRUE(Attendre([&] { return entendus > 100; }));  // they are heard, all the same
  entendus = 0;
  Rattraper(client);
  EXPECT_LT(entendus, 200);
}

}  // namespace
