#include "http/serveur.h"

#include <atomic>
#include <future>

#include "tests/http/decompresser.h"
#include "tests/http/serveur_essai.h"

using testing::Contains;
using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::IsSupersetOf;
using testing::Not;
using testing::StartsWith;
using namespace std::chrono_literals;

namespace {

TEST_F(ServeurHttp, AnswersByMethodAndRoute) {
  Lier(GRH_Get, "erreur", [](auto&, auto&) { throw std::runtime_error("Division <par> zéro"); });
  const std::tuple<std::string, std::string, std::string> cas[] = {
      {"GET /ok HTTP/1.1\r\n\r\n", "HTTP/1.1 200 OK\r\nContent-Type: text/html; charset=UTF-8\r\nContent-Length: 4\r\n",
       "\r\n\r\nbien"},
      {"HEAD /ok HTTP/1.1\r\n\r\n",
       "HTTP/1.1 200 OK\r\nContent-Type: text/html; charset=UTF-8\r\nContent-Length: 4\r\n", "Keep-Alive\r\n\r\n"},
      {"GET /ok HTTP/1.1\r\nAccept-Encoding: identity;q=0\r\n\r\n", "HTTP/1.1 406 Not Acceptable\r\n", "\r\n\r\n"},
      {"GET /non HTTP/1.0\r\n\r\n", "HTTP/1.0 404 Not Found\r\n", "</HTML>"},
      {"GET /erreur HTTP/1.1\r\n\r\n", "HTTP/1.1 500 Internal Server Error\r\n",
       "<BR>Division &#60;par&#62; zéro<P></BODY></HTML>"},
      {"PUT /ok HTTP/1.1\r\n\r\n", "HTTP/1.1 501 Unimplemented\r\n", "</HTML>"},
      {"POST /echo HTTP/1.1\r\nContent-Length: 5\r\n\r\nsalut", "HTTP/1.1 200 OK\r\n", "\r\n\r\nsalut"},
      {"POST /echo HTTP/1.1\r\n\r\n", "HTTP/1.1 200 OK\r\nContent-Length: 0\r\n", "\r\n\r\n"},
  };
  for (const auto& [demande, debut, fin] : cas) {
    const std::string reponse = Demander(demande);
    EXPECT_THAT(reponse, StartsWith(debut));
    EXPECT_THAT(reponse, EndsWith(fin));
  }
}

TEST_F(ServeurHttp, AFailureIsNotKeptInPlaceOfTheFile) {
  Lier(GRH_Get, "script", [](auto& connexion, auto& reponse) {
    reponse.Corps = "a";
    reponse.TypeMime = "text/javascript";
    reponse.Cachable(*LireDateHttp("Fri, 01 Jan 2100 00:00:00"));
    if (connexion.Requete.Parametres.empty()) return;
    reponse.Travail = TTravailLong{[] { throw std::runtime_error("disque plein"); }, [] {}};
  });
  const std::string echec = Demander("GET /script?long HTTP/1.1\r\n\r\n");
  EXPECT_THAT(echec, StartsWith("HTTP/1.1 500 Internal Server Error\r\nContent-Type: text/html"));
  EXPECT_THAT(echec, HasSubstr("Cache-Control: no-cache\r\nConnection: Keep-Alive\r\n\r\n"));
  EXPECT_THAT(Demander("GET /script HTTP/1.1\r\nAccept-Encoding: identity;q=0\r\n\r\n"),
              HasSubstr("Cache-Control: no-cache\r\n"));
}

TEST_F(ServeurHttp, JournalsHearOfEachRequestOnce) {
  Demander("POST /echo HTTP/1.1\r\nContent-Length: 5\r\n\r\nsalut");
  Demander("POST /secret HTTP/1.1\r\nContent-Length: 5\r\n\r\nsalut");
  serveur.SurEvenementPostSurCommunicationAvecServeur = [](TQoConnexionHttp& connexion) { connexion.Chemin = "/echo"; };
  Demander("POST /autre HTTP/1.1\r\n\r\n");
  EXPECT_THAT(ecouteur->evenements, ElementsAre("activation", "entete /echo", "corps salut", "200 /echo ",
                                                "entete /secret", "404 / ", "entete /echo", "200 /echo "));
}

// "/ouvert/../ferme/x" is "/ferme/x" to a proxy, and "/ferme/../ouvert" is "/ouvert".
TEST_F(ServeurHttp, NothingIsAnsweredUnderAnAddressThatAProxyTakesForAnother) {
  serveur.SurEvenementPostSurCommunicationAvecServeur = [](TQoConnexionHttp& connexion) { connexion.Chemin = "/echo"; };
  serveur.Aiguilleur.Filtrer(
      GRH_Get, [](std::string_view chemin) { return chemin.starts_with("/ferme/"); },
      serveur.Aiguilleur.GetTraitementRequeteHttp(GRH_Get, "/ok"));
  for (const char* demande : {"GET /ferme/", "HEAD /ferme/", "POST /ferme"}) {
    for (const char* suite : {"..x", "x..", ".../x"}) {
      EXPECT_THAT(Demander(demande + std::string(suite) + " HTTP/1.1\r\n\r\n"), StartsWith("HTTP/1.1 200")) << suite;
    }
    for (const char* suite : {"/../x", "/..", "/%2e%2E/x", "%2f..%5cx", "\\..\\x", "/x/..%2fy"}) {
      EXPECT_THAT(Demander(demande + std::string(suite) + " HTTP/1.1\r\n\r\n"), StartsWith("HTTP/1.1 404")) << suite;
    }
  }
}

TEST_F(ServeurHttp, RequestsInARowAreAnsweredInOrder) {
  Client client = Connecter();
  std::string demandes;
  for (int i = 0; i < 50; ++i) {
    // Bodies that nobody reads are skipped to the byte.
    demandes += "GET /ok?" + std::to_string(i) + " HTTP/1.1\r\nContent-Length: 4\r\n\r\nGET ";
    demandes += "POST /non HTTP/1.1\r\nContent-Length: 9\r\n\r\nPOST /non";
    demandes += "POST /echo HTTP/1.1\r\nContent-Length: 3\r\n\r\n" + std::to_string(100 + i) + "\r\n";
  }
  Envoyer(client.prise, demandes);
  const auto reponses = Attendre(client, 150);
  ASSERT_EQ(reponses.size(), 150u);
  for (std::size_t i = 0; i < 50; ++i) {
    EXPECT_THAT(reponses[3 * i], EndsWith("bien"));
    EXPECT_THAT(reponses[3 * i + 1], StartsWith("HTTP/1.1 404"));
    EXPECT_THAT(reponses[3 * i + 2], EndsWith("\r\n\r\n" + std::to_string(100 + i)));
  }
}

TEST_F(ServeurHttp, ABodyMayArriveInPiecesAndBeLarge) {
  for (const std::size_t taille : {std::size_t{10}, std::size_t{5000}, std::size_t{1} << 20}) {
    Client client = Connecter();
    const std::string corps(taille, 'x');
    std::string octets =
        "POST /echo HTTP/1.1\r\nExpect: 100-continue\r\nContent-Length: " + std::to_string(taille) + "\r\n\r\n";
    const std::size_t entete = octets.size();
    octets += corps;
    for (std::size_t envoyes = 0; envoyes < octets.size();) {
      const std::size_t morceau = envoyes < entete ? 7 : 70001;
      envoyes += static_cast<std::size_t>(Envoyer(client.prise, std::string_view(octets).substr(envoyes, morceau)));
      boucle.Tourner(false);
    }
    while (client.recu.find("\r\n\r\n") == std::string::npos) {
      boucle.Tourner(false);
      Lire(client);
    }
    EXPECT_THAT(client.recu, StartsWith("HTTP/1.1 100 Continue\r\n\r\n"));
    client.recu.erase(0, 25);
    const auto reponses = Attendre(client, 1);
    ASSERT_EQ(reponses.size(), 1u);
    EXPECT_TRUE(reponses[0].ends_with("\r\n\r\n" + corps)) << taille;
  }
}

TEST_F(ServeurHttp, RefusedRequestsAreAnsweredThenTheConnectionCloses) {
  const std::pair<std::string, std::string_view> cas[] = {
      {"POST /echo HTTP/1.1\r\nContent-Length: " + std::to_string(TraitementEssai::kTailleMax + 1) + "\r\n\r\n" +
           std::string(200000, 'x'),
       "413 Request Entity Too Large"},
      {"POST /echo HTTP/1.1\r\nTransfer-Encoding: chunked\r\n\r\n0\r\n\r\n", "411 Length Required"},
      {"POST /echo HTTP/1.1\r\nContent-Length: 1\r\nContent-Length: 2\r\n\r\nxx", "400 Bad Request"},
      {"GET /" + std::string(20000, 'x'), "414 Request-URI Too Long"},
  };
  for (const auto& [demande, statut] : cas) {
    Client client = Connecter();
    const std::string reponse = Demander(client, demande);
    EXPECT_THAT(reponse, StartsWith("HTTP/1.1 " + std::string(statut)));
    EXPECT_THAT(reponse, HasSubstr("\r\nConnection: Close\r\n"));
    EXPECT_TRUE(EstFerme(client)) << statut;
  }
}

TEST_F(ServeurHttp, ConnectionsStayOpenAsTheSettingSays) {
  using enum TypeGestionKeepAlive;
  const std::tuple<TypeGestionKeepAlive, std::string, bool> cas[] = {
      {MKA_Automatique, "GET /ok HTTP/1.1\r\n\r\n", true},
      {MKA_Automatique, "GET /ok HTTP/1.1\r\nConnection: close\r\n\r\n", false},
      {MKA_Automatique, "GET /ok HTTP/1.0\r\n\r\n", false},
      {MKA_ForcerKeepAlive, "GET /ok HTTP/1.0\r\n\r\n", true},
      {MKA_ForcerDeconnexion, "GET /ok HTTP/1.1\r\n\r\n", false},
  };
  for (const auto& [gestion, demande, ouverte] : cas) {
    serveur.GestionKeepAlive = gestion;
    Client client = Connecter();
    EXPECT_THAT(Demander(client, demande), HasSubstr(ouverte ? "Connection: Keep-Alive" : "Connection: Close"));
    if (ouverte) {
      EXPECT_NE(Demander(client, demande), "");
    } else {
      EXPECT_TRUE(EstFerme(client)) << demande;
    }
  }
}

TEST_F(ServeurHttp, NothingIsAnsweredAfterTheLastAnswer) {
  Client client = Connecter();
  EXPECT_THAT(Demander(client, "POST /absent HTTP/1.1\r\nConnection: close\r\nContent-Length: 3\r\n\r\n"),
              StartsWith("HTTP/1.1 404"));
  Envoyer(client.prise, "abcGET /ok HTTP/1.1\r\n\r\n");
  client.prise = {};
  while (serveur.NombreConnexions() > 0) boucle.Tourner(false);
  EXPECT_THAT(ecouteur->evenements, Not(Contains("entete /ok")));
}

TEST_F(ServeurHttp, AHandlerMayWaitWhileOthersAreServed) {
  bool continuer = false;
  int attentes = 0;
  Lier(GRH_Get, "attente", [&](auto&, auto& reponse) {
    ++attentes;
    EXPECT_TRUE(boucle.AttendreQue([&] { return continuer; }));
    reponse.Corps = "enfin";
  });
  Client patient = Connecter(), parti = Connecter(), autre = Connecter();
  Envoyer(patient.prise, "GET /attente HTTP/1.1\r\n\r\nGET /ok HTTP/1.1\r\n\r\n");
  Envoyer(parti.prise, "GET /attente HTTP/1.1\r\n\r\n");
  // The wait runs inside this call; a timer plays the other client.
  const auto minuterie = boucle.Minuterie(1ms, true, [&] {
    if (attentes < 2) return;
    parti.prise = {};
    if (autre.recu.empty()) Envoyer(autre.prise, "GET /ok HTTP/1.1\r\n\r\n");
    Lire(autre);
    continuer = autre.recu.ends_with("bien");
  });
  const auto reponses = Attendre(patient, 2);
  ASSERT_EQ(reponses.size(), 2u);
  EXPECT_THAT(reponses[0], EndsWith("enfin"));
  EXPECT_THAT(reponses[1], EndsWith("bien"));
  while (serveur.NombreConnexions() > 2) boucle.Tourner(false);
}

TEST_F(ServeurHttp, LongBodiesAreMadeWhileOthersAreServed) {
  std::promise<void> permission;
  std::atomic<int> faits = 0;
  Lier(GRH_Get, "long", [&, attente = permission.get_future().share()](auto& connexion, auto& reponse) {
    const auto fabriquer = [&faits, attente] {
      attente.wait();
      return TContenuHttp::Formes{std::to_string(++faits), Octets("deflate")};
    };
    const bool trop = connexion.Requete.Parametres == "trop";
    reponse.CorpsStream = std::make_shared<TContenuHttp>(fabriquer, trop ? serveur.OctetsRetenusMax : 1000);
  });
  Client patient = Connecter(), autre = Connecter();
  Envoyer(patient.prise, "GET /long HTTP/1.1\r\n\r\nGET /ok HTTP/1.1\r\n\r\n");
  EXPECT_THAT(Demander(autre, "GET /ok HTTP/1.1\r\n\r\n"), EndsWith("bien"));
  EXPECT_THAT(Demander("GET /long?trop HTTP/1.1\r\n\r\n"), IsEmpty());
  permission.set_value();
  EXPECT_THAT(Attendre(patient, 2), ElementsAre(EndsWith("\r\n\r\n1"), EndsWith("bien")));
  EXPECT_THAT(Demander(autre, "GET /long HTTP/1.1\r\nAccept-Encoding: deflate\r\n\r\n"), EndsWith("deflate"));
  EXPECT_EQ(faits, 2);  // nothing for the connection that held too much
}

TEST_F(ServeurHttp, IdleConnectionsAreClosed) {
  serveur.Stop();
  serveur.IntervalleDePurgeDesConnexions = 1ms;
  serveur.Start(TIPAddress::Loopback(), 0);
  Client utile = Connecter();
  EXPECT_NE(Demander(utile, "GET /ok HTTP/1.1\r\n\r\n"), "");
  serveur.TempsDeTimeOutSocketOuvertInutilise = 20ms;
  Client inutile = Connecter();
  EXPECT_TRUE(EstFerme(inutile));
  EXPECT_NE(Demander(utile, "GET /ok HTTP/1.1\r\n\r\n"), "");
  serveur.TempsDeTimeOut = 20ms;
  EXPECT_TRUE(EstFerme(utile));
}

TEST_F(ServeurHttp, StoppingAnswersWhatHasArrived) {
  Client demande = Connecter(), inactif = Connecter();
  EXPECT_NE(Demander(inactif, "GET /ok HTTP/1.1\r\n\r\n"), "");
  Envoyer(demande.prise, "GET /ok HTTP/1.1\r\n\r\n");
  serveur.Stop();
  EXPECT_FALSE(serveur.Started());
  const auto reponses = Attendre(demande, 2);
  ASSERT_EQ(reponses.size(), 1u);
  EXPECT_THAT(reponses[0], HasSubstr("Connection: Close"));
  EXPECT_TRUE(EstFerme(inactif));
  EXPECT_EQ(serveur.NombreConnexions(), 0u);
  // Either may come first: a visitor who has had his turn waits for the next one.
  EXPECT_THAT(ecouteur->evenements, IsSupersetOf({"desactivation", "200 /ok "}));
}

TEST_F(ServeurHttp, StoppingServesAWholeQueueOfNewClients) {
  std::vector<Client> clients;
  for (int i = 0; i < 100; ++i) {
    clients.push_back(Connecter());
    Envoyer(clients.back().prise, "GET /ok HTTP/1.1\r\n\r\n");
  }
  serveur.Stop();
  for (Client& client : clients) EXPECT_EQ(Attendre(client, 1).size(), 1u);
}

TEST_F(ServeurHttp, StoppingEndsConnectionsWhoseAnswerIsUnderWay) {
  Lier(GRH_Get, "long", [](auto&, auto& reponse) { reponse.Corps.assign(20 << 20, 'x'); });
  Client client = Connecter();
  Envoyer(client.prise, "GET /long HTTP/1.1\r\n\r\n");
  while (client.recu.empty()) {
    boucle.Tourner(false);
    Lire(client);
  }
  serveur.Stop();
  EXPECT_EQ(Attendre(client, 1).size(), 1u);
  EXPECT_TRUE(EstFerme(client));
}

TEST_F(ServeurHttp, ATakenPortIsAnError) {
  TQoServeurHttp second(boucle);
  EXPECT_THROW(second.Start(TIPAddress::Loopback(), serveur.Port()), std::system_error);
  EXPECT_FALSE(second.Started());
}

TEST_F(ServeurHttp, OnlyPublishedFilesThatHoldWhatWasDeclared) {
  ServirLesFichiers();
  Publier("Style.css", "a{}");
  Publier("image.PNG", "png");
  std::ofstream(dossier + "/secret.txt") << "secret";

  const std::string style = Demander("GET /STYLE.css HTTP/1.1\r\n\r\n");
  EXPECT_THAT(style,
              StartsWith("HTTP/1.1 200 OK\r\nContent-Type: text/css\r\nContent-Length: 3\r\nPragma: no-cache\r\n"));
  EXPECT_THAT(style, EndsWith("\r\n\r\na{}"));
  const auto date = style.substr(style.find("Last-Modified: ") + 15, 25);
  EXPECT_THAT(Demander("GET /style.css HTTP/1.1\r\nif-modified-since: " + date + "\r\n\r\n"),
              StartsWith("HTTP/1.1 304 Not Modified\r\nContent-Length: 0\r\n"));
  EXPECT_THAT(Demander("GET /style.css HTTP/1.1\r\nIf-Modified-Since: hier\r\n\r\n"), EndsWith("a{}"));
  for (const char* autre : {"Mon, 01 Jan 2001 11:11:11", "Thu, 01 Jan 2099 11:11:11"}) {  // a version may be taken back
    EXPECT_THAT(Demander("GET /style.css HTTP/1.1\r\nIf-Modified-Since: " + std::string(autre) + "\r\n\r\n"),
                EndsWith("a{}"));
  }
  EXPECT_THAT(
      Demander("GET /image.png HTTP/1.1\r\n\r\n"),
      StartsWith("HTTP/1.1 200 OK\r\nContent-Type: application/binary\r\nContent-Length: 3\r\nPragma: no-cache\r\n"));

  std::ofstream(dossier + "/Style.css") << "b{}";
  EXPECT_THAT(Demander("GET /style.css HTTP/1.1\r\n\r\n"), StartsWith("HTTP/1.1 404"));
  std::ofstream(dossier + "/Style.css") << "a{}";
  EXPECT_THAT(Demander("GET /style.css HTTP/1.1\r\n\r\n"), StartsWith("HTTP/1.1 200"));
  std::filesystem::remove(dossier + "/Style.css");
  EXPECT_THAT(Demander("GET /style.css HTTP/1.1\r\n\r\n"), StartsWith("HTTP/1.1 404"));

  EXPECT_THAT(Demander("GET /secret.txt HTTP/1.1\r\n\r\n"), StartsWith("HTTP/1.1 404"));
  defaut->DesactiverFiltreFichiers = true;
  EXPECT_THAT(Demander("GET /secret.txt HTTP/1.1\r\n\r\n"), EndsWith("secret"));
  const std::string nom = std::filesystem::path(dossier).filename();
  EXPECT_THAT(Demander("GET /../" + nom + "/secret.txt HTTP/1.1\r\n\r\n"), StartsWith("HTTP/1.1 404"));
  EXPECT_THAT(Demander("GET \\..\\" + nom + "\\secret.txt HTTP/1.1\r\n\r\n"), StartsWith("HTTP/1.1 404"));
  std::filesystem::create_directory(dossier + "/a%2");
  EXPECT_THAT(Demander("GET /a%2/../secret.txt HTTP/1.1\r\n\r\n"), StartsWith("HTTP/1.1 404"));
}

TEST_F(ServeurHttp, FilesOfAllSizesArriveWhole) {
  ServirLesFichiers();
  for (const std::size_t taille : {1000, 100000, 3000000}) {
    std::string contenu;
    for (std::size_t i = 0; contenu.size() < taille; ++i) contenu += std::to_string(i) + ' ';
    const std::string nom = "f" + std::to_string(taille) + ".txt";
    Publier(nom, contenu);
    Client client = Connecter();
    for (int i = 0; i < 2; ++i) {
      const std::string reponse = Demander(client, "GET /" + nom + " HTTP/1.1\r\n\r\n");
      EXPECT_TRUE(reponse.ends_with("\r\n\r\n" + contenu)) << taille;
    }
    const std::string deflate = Demander(client, "GET /" + nom + " HTTP/1.1\r\nAccept-Encoding: deflate\r\n\r\n");
    EXPECT_THAT(deflate.substr(0, 500), HasSubstr("Content-Encoding: deflate\r\n"));
    EXPECT_TRUE(DecompresserCorps(deflate.substr(deflate.find("\r\n\r\n") + 4), contenu.size()) == contenu) << taille;
  }
}

TEST_F(ServeurHttp, ExternalFilesArePublishedWhileTheBaseIsOpen) {
  ServirLesFichiers();
  Publier("client.js", "js");
  std::ofstream(dossier + "/a.pdf") << "a";
  std::ofstream(dossier + "/b.pdf") << "b";
  std::string chemin = "a.pdf";
  fichiers->DemarrerSynchronisation(
      [&](Cardinal) {
        return TGestionnaireFichiersPubliesRirazOve::FichierExterne{chemin, 1, ""};
      },
      {5});
  EXPECT_THAT(Demander("GET /a.pdf HTTP/1.1\r\n\r\n"), EndsWith("\r\n\r\na"));

  fichiers->EnleverFichierExterne(5);  // a change of name
  chemin = "b.pdf";
  fichiers->AjouterFichierExterne(5);
  EXPECT_THAT(Demander("GET /a.pdf HTTP/1.1\r\n\r\n"), StartsWith("HTTP/1.1 404"));
  EXPECT_EQ(fichiers->GetInfosPublicationFichierExterne(5)->Url, "b.pdf");

  fichiers->StopperSynchronisation();
  EXPECT_THAT(Demander("GET /b.pdf HTTP/1.1\r\n\r\n"), StartsWith("HTTP/1.1 404"));
  EXPECT_THAT(Demander("GET /client.js HTTP/1.1\r\n\r\n"), EndsWith("js"));
}

TEST_F(ServeurHttp, TheCodingIsNamedAsTheClientSpelledIt) {
  EXPECT_THAT(Demander("GET /ok HTTP/1.1\r\nAccept-Encoding: DeFlate\r\n\r\n"),
              HasSubstr("Content-Encoding: DeFlate\r\n"));
  EXPECT_THAT(Demander("GET /ok HTTP/1.1\r\nAccept-Encoding: *\r\n\r\n"), HasSubstr("Content-Encoding: deflate\r\n"));
}

TEST(ProxysHttp, OnlyThoseThatAreNamedAreBelieved) {
  const std::string octets = "GET / HTTP/1.1\r\nX-Forwarded-For: 127.0.0.1, 8.8.8.8\r\n\r\n";
  TQoConnexionHttp connexion(std::get<TRequeteHttp>(LireRequete(octets)), *TIPAddress::TryParse("10.0.0.1"), 1);
  Boucle boucle;
  TQoServeurHttp serveur(boucle);
  for (const auto& [proxys, client] :
       {std::pair("", "10.0.0.1"), {"10.0.0.2", "10.0.0.1"}, {"10.0.0.0-10.0.0.9", "8.8.8.8"}}) {
    EXPECT_TRUE(serveur.SetProxysAutorises(proxys));
    connexion.EstUnProxy = serveur.EstUnProxy(connexion.Adresse);
    EXPECT_EQ(connexion.AdresseClient().EnChaine(), client);
  }
}

TEST(ProxysHttp, VisitorsOverIPv6AreToldApartByTheirNetwork) {
  const auto visiteur = [](const std::string& adresse) {
    const std::string octets = "GET / HTTP/1.1\r\nX-Forwarded-For: " + adresse + "\r\n\r\n";
    return TQoConnexionHttp(std::get<TRequeteHttp>(LireRequete(octets)), TIPAddress::Loopback(), 1).AdresseClient();
  };
  const TIPAddress chezLui = visiteur("2001:db8:1:2::1");
  EXPECT_EQ(chezLui, visiteur(" 2001:DB8:1:2:ffff::3"));
  EXPECT_NE(chezLui, visiteur("2001:db8:1:3::1"));
  EXPECT_THAT(chezLui.EnChaine(), testing::ContainsRegex("^2[45]"));
  EXPECT_EQ(visiteur("::ffff:10.0.0.1").EnChaine(), "10.0.0.1");
  EXPECT_EQ(visiteur("2001:db8"), TIPAddress());
}

}  // namespace
