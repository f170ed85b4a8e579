// A client, and at the other end of its link a server that says whatever the test wants.
#include "liaison/client/client.h"

#include <gmock/gmock.h>
#include <sys/socket.h>

#include <atomic>
#include <future>

#include "liaison/liaison.h"
#include "liaison/ordres/auto_test.h"
#include "liaison/ordres/transport.h"
#include "plateforme/aleatoire.h"
#include "plateforme/interdit_attente.h"
#include "plateforme/reseau/prises.h"

using testing::HasSubstr;
using namespace std::chrono_literals;

namespace {

const TypeVersion kVersionDuClient{"CORMALEX", 8, 0, 6, 7};

struct FaceAuServeur : testing::Test, IJournalEvenements {
  FaceAuServeur() {
    DeclarerClassesLiaison();
    client.SurDeconnexionServeur = [this](std::string_view motif) { fin = motif; };
    Relier();
  }
  void Relier() {
    int prises[2];
    ASSERT_EQ(socketpair(AF_UNIX, SOCK_STREAM | SOCK_NONBLOCK, 0, prises), 0);
    serveur.Desactiver(MDA_Aucun);
    serveur.IdentConnexion = 7;
    serveur.Adopter(Descripteur(prises[0]), {});
    client.SocketTcp.Adopter(Descripteur(prises[1]), {});
    serveur.EnvoyerOrdre(CM_ENVOYER_IDENT_CONNEXION, {0, 7});
    Tourner();
  }
  void Loguer() {
    const auto crypteur = CrypteurAuthentification({"SPR"});
    const Octets clef = crypteur.Chiffrer(OctetsDe(TypeClefSession("clef")));
    client.DemanderIdentification({"SPR"}, DemandeModif);
    serveur.EnvoyerOrdre(CM_REPONDRE_IDENTIFICATION, {}, crypteur.Chiffrer(Octets(16, 'c')));
    serveur.EnvoyerOrdre(CM_REPONDRE_AUTHENTIFICATION, {LoginOk, {}, static_cast<Integer>(clef.size())}, clef);
    serveur.SetInfosFlux("clef");
    serveur.EnvoyerOrdre(CM_REPONDRE_LOGIN, {AutoriseModif, LoginOk});
    Tourner();
    ASSERT_TRUE(client.EstLogue());
  }
  void Tourner() {
    for (int i = 0; i < 50; ++i) boucle.Tourner(false);
  }
  // False when it has not come true long before the keep-alive, which would wake whatever was forgotten.
  bool Attendre(const std::function<bool()>& vrai) {
    bool tard = false;
    const auto limite = boucle.Minuterie(20s, false, [&] { tard = true; });
    const auto regard = boucle.Minuterie(1ms, true, [] {});  // another thread may decide
    boucle.AttendreQue([&] { return tard || vrai(); });
    return !tard;
  }
  // What the server does with the next order, and the message that the caller gets.
  std::string Appeler(const Tache& surOrdre) {
    serveur.DefinirOrdreReseau(CM_ENVOYER_OrdreReseau, surOrdre);
    const IResultat erreur = TPremierOrdre().Executer(client.Interlocuteur);
    return erreur ? erreur->GetMessage() : "";
  }
  void Repondre() {
    const ReponseOrdre reponse = EcrireReponse(TPremierOrdre(), nullptr);
    serveur.EnvoyerOrdre(CM_REPONDRE_OrdreReseau, reponse.Tete, reponse.Donnees);
  }

  void AjoutCategorie(std::string_view, TCategorie) override {}
  void AjoutEvenement(std::string_view, std::string_view, std::string_view texte, std::string_view, Cardinal) override {
    lignes.emplace_back(texte);
  }

  std::vector<std::string> lignes;
  std::optional<std::string> fin;
  Boucle boucle;
  EnvironnementLien liens{boucle, *this};
  Hote programme;
  TQoClient client{liens, programme, GP_ServeurHttp, kVersionDuClient};
  TCommunicationTcp serveur{liens};
};

TEST_F(FaceAuServeur, AWaitEndsWhateverTheServerDoes) {
  Repondre();  // to nothing
  Tourner();
  EXPECT_EQ(Appeler([&] { Repondre(); }), "");
  EXPECT_EQ(Appeler([&] { serveur.EnvoyerOrdre(CM_REPONDRE_OrdreReseau, {.Taille = 99u}); }),
            "Erreur de lecture du flux");
  EXPECT_EQ(Appeler([&] { Repondre(); }), "");
  for (const Tache& faute :
       {Tache([&] { serveur.Desactiver(MDA_Aucun); }), Tache([&] { serveur.EmettreEnveloppe("?"); }),
        Tache([&] { serveur.EnvoyerOctets(CM_REPONDRE_OrdreReseau, "court"); })}) {
    EXPECT_THAT(Appeler(faute), HasSubstr("BufferReponse = NIL"));
    EXPECT_EQ(Appeler([] {}), "Tentative d'envoi sur connexion close");
    Relier();
  }
}

TEST_F(FaceAuServeur, NobodyWaitsInsideAWaitOrWhereItIsForbidden) {
  std::string seconde;
  EXPECT_EQ(Appeler([&] {
              seconde = TDeuxiemeOrdre().Executer(client.Interlocuteur)->GetMessage();
              Repondre();
            }),
            "");
  EXPECT_EQ(seconde, "EnvoyerOrdreReseauSynchrone : réentrance");
  const InterditAttente interdit;
  EXPECT_EQ(Appeler([] {}), seconde);
}

TEST_F(FaceAuServeur, WhatFollowsAnAnswerIsHandledAfterIt) {
  int messages = 0;
  client.SurReceptionMessage = [&](const TypeMessageStr&) { ++messages; };
  Appeler([&] {
    Repondre();
    serveur.EnvoyerOrdre(CM_ENVOYER_MESSAGE);
  });
  EXPECT_EQ(messages, 0);
  Tourner();
  EXPECT_EQ(messages, 1);
}

TEST_F(FaceAuServeur, ALargeOrderKeepsItsPlaceAndGoesWithItsLink) {
  Loguer();
  const Octets grand = OctetsAleatoires(3 << 20), entete(kTailleCharge<TypeEnteteOrdreReseau>, 'e');
  std::vector<Octets> recus;
  serveur.DefinirOrdreReseau(CM_ENVOYER_OrdreReseau, [&](const TypeEnteteOrdreReseau&, const Reception& reception) {
    EXPECT_TRUE(reception.Chiffree);
    recus.emplace_back(reception.Suite);
  });
  const auto envoyer = [&](const Octets& suite) {
    client.SocketTcp.EnvoyerGrandOrdre(CM_ENVOYER_OrdreReseau, entete, {suite});
  };
  const std::vector<Octets> envois = {"avant", grand, "après", grand + '2', "fin"};
  std::ranges::for_each(envois, envoyer);
  EXPECT_TRUE(Attendre([&] { return recus.size() == envois.size(); }));
  EXPECT_TRUE(recus == envois);

  recus.clear();
  envoyer(grand);
  client.Desactiver();
  Relier();
  Loguer();
  envoyer("seul");
  envoyer(grand);
  EXPECT_TRUE(Attendre([&] { return recus.size() == 2; }));
  EXPECT_TRUE(recus == std::vector<Octets>({"seul", grand}));
}

// Or the loop would be told of its end again and again, until the frame is open.
TEST_F(FaceAuServeur, ABrokenLinkClosesAlsoWhileALargeOrderIsOpened) {
  Loguer();
  std::atomic<bool> ouvert = false;
  std::promise<void> assez;
  serveur.LireAilleurs = [&, attente = assez.get_future().share()](Trame&) {
    ouvert = true;
    attente.wait();
  };
  client.SocketTcp.EnvoyerGrandOrdre(CM_ENVOYER_OrdreReseau, Octets(kTailleCharge<TypeEnteteOrdreReseau>, 'e'),
                                     {OctetsAleatoires(3 << 20)});
  EXPECT_TRUE(Attendre([&] { return ouvert.load(); }));
  client.Desactiver();
  Tourner();
  EXPECT_FALSE(serveur.Actif());
  assez.set_value();
}

TEST_F(FaceAuServeur, OnlyOrdersForThisClientAreExecuted) {
  std::string executes;
  serveur.DefinirOrdreReseau(CM_REPONDRE_OrdreReseau, [&] { executes.back() = 'X'; });
  TBinaryFormatter ordre;
  ordre.SerialiserObjet(std::make_shared<TPremierOrdre>().get(), FormatSerialisation::Complet);
  const Octets donnees = ordre.Prendre().replace(17, 1, "\1");  // it expects an answer
  const TypeEnteteOrdreReseau entete{.Taille = static_cast<Cardinal>(donnees.size())};
  for (std::uint8_t genre = GE_TousConnectes; genre <= GE_Diffusion; ++genre) {
    for (const Integer ident : {7, 8}) {
      executes += '-';
      serveur.EmettreEnveloppe(ComposerEnveloppe(CM_ENVOYER_OrdreReseau.OrdreID, {ident, TypeGenreEchange{genre}},
                                                 OctetsDe(entete), donnees, EffortZlib::Aucun));
      Tourner();
    }
  }
  EXPECT_EQ(executes, "XXXXX--X-X--");
}

TEST_F(FaceAuServeur, BadBytesLeaveALineAndTheLink) {
  for (int i = 0; i < 30; ++i) {
    serveur.EmettreEnveloppe("n'importe quoi");
    Tourner();
  }
  EXPECT_EQ(lignes.size(), 20u);
  EXPECT_EQ(Appeler([&] { Repondre(); }), "");
}

TEST_F(FaceAuServeur, AnotherVersionIsLeftWithBothNumbers) {
  std::optional<TypeModeDeconnexionApplicatif> cause;
  serveur.DefinirOrdreReseau(CM_DECONNEXION, [&](const TypeDeconnexion& avis) { cause = avis.Cause; });
  for (const TypeVersion& version : {TypeVersion{"", 8, 0, 6, 1}, TypeVersion{"", 8, 0, 5, 7}}) {
    EXPECT_FALSE(fin);
    serveur.EnvoyerOctets(CM_ENVOYER_HOST, OctetsDe(TypeEnvoiHostServeur{.VersionBase = version}));
    Tourner();
  }
  EXPECT_THAT(fin.value_or(""), HasSubstr("Le serveur est en version 8.0.5 et ce programme en version 8.0.6"));
  EXPECT_EQ(cause, MDA_VersionsIncompatibles);
}

TEST_F(FaceAuServeur, ALoginThatWasNotProvedCountsForNothing) {
  client.DemanderIdentification({"SPR"}, DemandeModif);
  serveur.EnvoyerOrdre(CM_REPONDRE_LOGIN, {AutoriseModif, LoginOk});
  serveur.EnvoyerOrdre(CM_STREAM_PRET, {.StreamDemande = StreamBase, .TailleStream = 10});
  Tourner();
  EXPECT_FALSE(client.EstLogue() || client.Flux.EnReception());
}

// Who answers in the server's place has a challenge of his own, and what the client itself has sent.
TEST_F(FaceAuServeur, ItsOwnAnswerIsNoKey) {
  serveur.DefinirOrdreReseau(CM_DEMANDER_AUTHENTIFICATION, [&](SansCharge, const Reception& recue) {
    serveur.EnvoyerOrdre(CM_REPONDRE_AUTHENTIFICATION, {LoginOk, {}, static_cast<Integer>(recue.Suite.size())},
                         recue.Suite);
    serveur.EnvoyerOrdre(CM_REPONDRE_LOGIN, {AutoriseModif, LoginOk});
  });
  client.DemanderIdentification({"SPR"}, DemandeModif);
  serveur.EnvoyerOrdre(CM_REPONDRE_IDENTIFICATION, {}, CrypteurAuthentification({"INV"}).Chiffrer(Octets(16, 'c')));
  Tourner();
  EXPECT_FALSE(client.EstLogue());
  EXPECT_THAT(lignes, testing::Contains(HasSubstr("Clef de session incorrecte")));
}

TEST_F(FaceAuServeur, AfterTheLoginOnlyWhoHasTheKeyIsHeard) {
  Loguer();
  int messages = 0;
  client.SurReceptionMessage = [&](const TypeMessageStr&) { ++messages; };
  for (const bool chiffre : {false, true}) {
    chiffre ? serveur.SetInfosFlux("clef") : serveur.InitialiserInfosFlux();
    serveur.EnvoyerOrdre(CM_ENVOYER_MESSAGE);
    Tourner();
    EXPECT_EQ(messages, chiffre ? 1 : 0);
  }
}

TEST_F(FaceAuServeur, AStreamComesWholeOrNotAtAll) {
  Loguer();
  std::string issue;
  client.Flux.SurLireStream = [&](TypeGenreStream, const Octets& contenu) { issue += std::to_string(contenu.size()); };
  client.Flux.SurStreamRefuse = [&](TypeGenreStream) { issue += "refusé"; };
  liens.TailleMaxFlux = 1000;
  const Octets bon = *EchangeFlux::Compresser(Octets(1000, 'a')), gros = *EchangeFlux::Compresser(Octets(1001, 'a'));
  const auto taille = static_cast<Integer>(bon.size());
  const std::tuple<Integer, TypeGenreStream, Integer, Octets, const char*> cas[] = {
      {taille, StreamBase, taille, bon, "1000"},
      {-1, StreamBase, taille, bon, "refusé"},
      {taille - 1, StreamBase, taille, bon, "refusé"},
      {taille - 1, StreamBase, taille - 1, bon, "refusé"},
      {taille + 9, StreamBase, taille + 9, bon, "refusé"},
      {taille, StreamBase, 0, bon, "refusé"},
      {taille, StreamInfosUtilisateur, taille, bon, "refusé"},
      {std::ssize(gros), StreamBase, std::ssize(gros), gros, "refusé"},
  };
  for (const auto& [annoncee, genre, longueur, octets, attendue] : cas) {
    serveur.EnvoyerOrdre(CM_STREAM_PRET, {.StreamDemande = StreamBase, .TailleStream = annoncee});
    serveur.EnvoyerOrdre(CM_ENVOYER_STREAM, {genre, static_cast<Cardinal>(longueur)}, octets + '\0');
    Tourner();
    EXPECT_EQ(std::exchange(issue, ""), attendue) << annoncee << " " << longueur;
  }
}

TEST_F(FaceAuServeur, ExclusiveModesAreToldWhenTheyChangeAndEndWithTheLink) {
  int changements = 0;
  const auto abonne = client.SurChangementModeExclusif.Add([&](TypeChangementModeExclusif) { ++changements; });
  for (const TypeGenreProcess genre : {GP_Serveur, GP_Serveur, GP_Relais}) {
    serveur.EnvoyerOrdre(CM_MODE_EXCLUSIF_MODIFIE, {genre, true});
  }
  serveur.EnvoyerOrdre(CM_TRAITEMENT_LONG_MODIFIE, {true});
  Tourner();
  EXPECT_EQ(changements, 1);
  EXPECT_TRUE(client.EtatServeur().ModeExclusif && client.EtatServeur().TraitementLongEnCours &&
              !client.ModeExclusif());

  serveur.EnvoyerOrdre(CM_MODE_EXCLUSIF_MODIFIE, {GP_Client, true});
  serveur.DefinirOrdreReseau(CM_LIBERER_MODE_EXCLUSIF, [&] { serveur.EnvoyerOrdre(CM_REPONDRE_LIB_MODE_EXCLUSIF, 1); });
  EXPECT_TRUE(client.LibererModeExclusif(true, {}, true));
  TGestionnaireInterlocuteurs interlocuteurs;
  interlocuteurs.DefinirInterlocuteurServeur(&client.Interlocuteur);
  EXPECT_EQ(&interlocuteurs.GetInterlocuteurParDefaut(), &interlocuteurs.GetInterlocuteurLocal());

  serveur.Desactiver(MDA_ArretFonctionServeur);
  Tourner();
  EXPECT_FALSE(client.EtatServeur().ModeExclusif || client.ModeExclusif());
}

TEST_F(FaceAuServeur, WorkOnAnAuxiliaryBaseIsDoneAlone) {
  bool auxiliaire = false;
  client.EstTraitementPourBaseAuxiliaire = [&] { return auxiliaire; };
  EXPECT_EQ(client.ModeFonctionnement(), ModeNormal);
  auxiliaire = true;
  EXPECT_EQ(client.ModeFonctionnement(), ModeSPR);
  EXPECT_FALSE(client.ModeExclusif());
}

TEST_F(FaceAuServeur, WhoeverObjectsKeepsALinkOpenOrClosed) {
  int questions = 0;
  const auto refuser = [&] {
    ++questions;
    return false;
  };
  for (RequetesActivation* lien : std::initializer_list<RequetesActivation*>{&client.SocketTcp, &client.SocketUdp}) {
    lien->SurRequeteActivation = lien->SurRequeteDesactivation = refuser;
  }
  client.SocketUdp.Activer("49300");
  client.Desactiver();
  client.DemarrerConnexionAuServeur("127.0.0.1", "1");
  EXPECT_TRUE(client.ActifTcp());
  EXPECT_FALSE(client.SocketUdp.Actif() || fin);
  EXPECT_EQ(questions, 3);

  client.Desactiver(MDA_Aucun, {}, Desactivation::Forcee);
  EXPECT_FALSE(client.ActifTcp());
  Relier();
  serveur.Desactiver(MDA_Aucun);
  Tourner();
  EXPECT_FALSE(client.ActifTcp());
  EXPECT_EQ(client.SocketTcp.Ecouter(TIPAddress::Loopback(), "0"), 0);
  EXPECT_EQ(questions, 4);
}

TEST_F(FaceAuServeur, ASilentLinkIsKeptAliveAndTheTraceKeepsTheLastOrders) {
  client.Desactiver();
  client.SocketTcp.KeepAlive = 2ms;
  Relier();
  int nuls = 0;
  serveur.DefinirOrdreReseau(CM_NUL, [&] { ++nuls; });
  boucle.AttendreQue([&] { return nuls >= 2; });

  client.SocketTcp.KeepAlive = 1h;
  int debuts = 0;
  const auto abonne = client.TraiterDebutRequete.Add([&] { ++debuts; });
  for (int i = 0; i < 2001; ++i) serveur.EnvoyerOrdre(CM_DEBUT_REQUETE);
  boucle.AttendreQue([&] { return debuts == 2001; });
  EXPECT_EQ(liens.Protocole.Traces().size(), 2000u);
  EXPECT_EQ(liens.Protocole.Traces().back().OrdreStr, "CM_DEBUT_REQUETE");
}

TEST_F(FaceAuServeur, APeerThatReadsNothingIsDropped) {
  client.SocketTcp.Limiter(kTailleMaxTrame, 100'000);
  for (int i = 0; i < 2000; ++i) client.EnvoyerMessage(0, "bonjour");
  EXPECT_FALSE(fin);  // not under the sender's feet
  Tourner();
  EXPECT_THAT(fin.value_or(""), HasSubstr("ne lit plus"));
}

TEST_F(FaceAuServeur, TheServerMayCallTheClient) {
  const Descripteur appel = ConnecterTcp(TIPAddress::Loopback(), client.SocketTcp.Ecouter(TIPAddress::Loopback(), "0"));
  EXPECT_TRUE(boucle.AttendreQue([&] { return client.ActifTcp(); }));
}

TEST_F(FaceAuServeur, SearchedServersAreListedUntilTheyFallSilent) {
  const Descripteur present = OuvrirUdp({TIPAddress::Loopback(), 0});
  TCommunicationUdpClient& recherche = client.SocketUdp;
  client.ConnexionTcpAutomatique = false;
  recherche.AdressesRecherche = {TIPAddress::Loopback()};
  recherche.DelaiOubli = 20ms;
  std::vector<std::string> listes;
  const auto abonne = recherche.SurChangementServeursPresents.Add([&] {
    const auto serveurs = recherche.ServeursPresents();
    listes.push_back(serveurs.empty() ? "aucun" : serveurs[0].Visible ? serveurs[0].Fichier : "?");
  });
  recherche.Activer(std::to_string(PortLocal(present)));
  const TypeEnvoiHostServeur host{"Ecole.cmx"};
  EnvoyerDatagramme(present, RecevoirDatagramme(present, 100).value().emetteur,
                    ComposerEnveloppe(CM_ENVOYER_HOST.OrdreID, {}, OctetsDe(host), "", EffortZlib::Aucun));
  boucle.AttendreQue([&] { return listes.size() == 3; });
  EXPECT_THAT(listes, testing::ElementsAre("?", "Ecole.cmx", "aucun"));
}

TEST_F(FaceAuServeur, ASearchIsAnsweredFromTheAddressThatIsServed) {
  constexpr TIPAddress kServie(0x7F000002);
  TCommunicationUdp repondeur(liens), chercheur(liens);
  repondeur.Activer({});
  repondeur.Desservir(kServie);
  repondeur.DefinirOrdreReseau(CM_DEMANDER_PRESENCE, [&](const auto&, const Reception& reception) {
    repondeur.EnvoyerOrdre(reception.Emetteur, {}, CM_SIGNALER_PRESENCE);
  });
  std::vector<TIPEndPoint> reponses;
  chercheur.DefinirOrdreReseau(CM_SIGNALER_PRESENCE,
                               [&](SansCharge, const Reception& reception) { reponses.push_back(reception.Emetteur); });
  chercheur.Activer({TIPAddress::Loopback(), 0});
  for (const TIPAddress adresse : {TIPAddress::Loopback(), kServie}) {
    chercheur.EnvoyerOrdre({adresse, repondeur.PortLocal()}, {}, CM_DEMANDER_PRESENCE);
  }
  boucle.AttendreQue([&] { return !reponses.empty(); });
  EXPECT_THAT(reponses, testing::ElementsAre(TIPEndPoint{kServie, repondeur.PortLocal()}));
}

}  // namespace
