#include "http/serveur.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <sys/resource.h>

#include <atomic>
#include <fstream>
#include <future>
#include <random>
#include <system_error>
#include <thread>

#include "http/cryptage_internet.h"
#include "http/fichiers/traitement_fichier.h"
#include "tests/http/decompresser.h"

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

using enum TypeGenreRequeteHttp;

class TraitementEssai : public TTraitementRequeteHttp {
 public:
  using Composition = std::function<void(TQoConnexionHttp&, TReponseHttp&)>;
  explicit TraitementEssai(Composition composer) : FComposer(std::move(composer)) {}
  static constexpr std::size_t kTailleMax = 8 << 20;
  std::size_t TailleMaximaleCorps(const TQoConnexionHttp&) const override { return kTailleMax; }

 protected:
  void ComposerReponse(TQoConnexionHttp& connexion, TReponseHttp& reponse) override { FComposer(connexion, reponse); }

 private:
  Composition FComposer;
};

class EcouteurEssai : public IEcouteurServeurHttp {
 public:
  std::vector<std::string> evenements;
  void SurActivation() override { evenements.emplace_back("activation"); }
  void SurDesactivation() override { evenements.emplace_back("desactivation"); }
  void SurEnteteRequete(const TQoConnexionHttp& c) override { evenements.push_back("entete " + c.Chemin); }
  void SurDonneesRequete(const TQoConnexionHttp& c) override { evenements.push_back("corps " + std::string(c.Corps)); }
  void SurReponse(const TQoConnexionHttp& c, const TReponseHttp& reponse, std::string_view entete) override {
    EXPECT_THAT(entete, StartsWith(std::string(c.Requete.Version) + " " + std::to_string(reponse.Statut)));
    evenements.push_back(std::to_string(reponse.Statut) + " " + c.Chemin + " " + c.SuiviConnexion);
  }
};

class ServeurHttp : public testing::Test {
 protected:
  ServeurHttp() : dossier(testing::TempDir() + "http" + TCryptageInternet::GenererAleas(12)) {
    std::filesystem::create_directory(dossier);
    serveur.Journaux = ecouteur;
    serveur.GestionnaireCompresseurs.Actif = true;
    Lier(GRH_Get, "ok", [](auto&, auto& reponse) { reponse.Corps = "bien"; });
    Lier(GRH_Post, "echo", [](auto& connexion, auto& reponse) { reponse.Corps = connexion.Corps; });
    serveur.Start(TIPAddress::Loopback(), 0);
  }
  ~ServeurHttp() override { std::filesystem::remove_all(dossier); }

  void Lier(TypeGenreRequeteHttp genre, std::string_view url, TraitementEssai::Composition composer) {
    serveur.Aiguilleur.Associer(genre, url, std::make_shared<TraitementEssai>(std::move(composer)));
  }

  struct Client {
    Descripteur prise;
    std::string recu;
    bool ferme = false;
  };
  Client Connecter() { return {ConnecterTcp(TIPAddress::Loopback(), serveur.Port()), {}, false}; }

  void Lire(Client& client) {
    std::string tampon(1 << 20, '\0');
    const auto lus = Recevoir(client.prise, tampon.data(), tampon.size());
    client.ferme |= lus == kPriseFermee;
    if (lus > 0) client.recu.append(tampon, 0, static_cast<std::size_t>(lus));
  }

  // Serves events until the client has received that many whole answers, or the server has closed.
  std::vector<std::string> Attendre(Client& client, std::size_t nombre, bool head = false) {
    std::vector<std::string> reponses;
    while (reponses.size() < nombre) {
      const auto fin = client.recu.find("\r\n\r\n");
      const auto longueur = client.recu.find("Content-Length: ");
      const std::size_t taille =
          fin == std::string::npos ? 0 : fin + 4 + (head ? 0 : std::stoul(client.recu.substr(longueur + 16)));
      if (taille > 0 && client.recu.size() >= taille) {
        reponses.push_back(client.recu.substr(0, taille));
        client.recu.erase(0, taille);
      } else if (client.ferme) {
        break;
      } else {
        boucle.Tourner(false);
        Lire(client);
      }
    }
    return reponses;
  }
  std::string Demander(Client& client, std::string_view octets) {
    EXPECT_EQ(Envoyer(client.prise, octets), static_cast<std::ptrdiff_t>(octets.size()));
    const auto reponses = Attendre(client, 1, octets.starts_with("HEAD"));
    return reponses.empty() ? "" : reponses[0];
  }
  std::string Demander(std::string_view octets) {
    Client client = Connecter();
    return Demander(client, octets);
  }
  // Serves an event. Whether the client has got an answer: then he asks again.
  bool DemanderEncore(Client& client, std::string_view requete) {
    boucle.Tourner(false);
    Lire(client);
    if (std::exchange(client.recu, {}).empty()) return false;
    Envoyer(client.prise, requete);
    return true;
  }
  bool EstFerme(Client& client) {
    while (!client.ferme && client.recu.empty()) {
      boucle.Tourner(false);
      Lire(client);
    }
    return client.ferme;
  }

  void Publier(const std::string& nom, const std::string& contenu) {
    std::ofstream(dossier + "/" + nom, std::ios::binary) << contenu;
    fichiers->AjouterFichier(std::make_shared<TInfosPublicationFichierServeurHttp>(
        nom, "", static_cast<Integer>(contenu.size()), TCryptageInternet::HashageMd5LowerCase(contenu)));
  }
  void ServirLesFichiers() {
    fichiers->Chemins.DepuisChaine(dossier + "/absent;" + dossier);
    serveur.Aiguilleur.SetTraitementParDefaut(GRH_Get, defaut);
  }

  Boucle boucle;
  std::string dossier;
  std::shared_ptr<EcouteurEssai> ecouteur = std::make_shared<EcouteurEssai>();
  std::shared_ptr<TGestionnaireFichiersPubliesRirazOve> fichiers =
      std::make_shared<TGestionnaireFichiersPubliesRirazOve>();
  std::shared_ptr<TTraitementRequeteFichierPublie> defaut = std::make_shared<TTraitementRequeteFichierPublie>(fichiers);
  TQoServeurHttp serveur{boucle};
};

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

TEST_F(ServeurHttp, WhatAllConnectionsHoldIsBounded) {
  Lier(GRH_Get, "gros",
       [](auto&, auto& reponse) { reponse.CorpsStream = std::make_shared<TContenuHttp>(Octets(8 << 20, 'a')); });
  serveur.OctetsRetenusMax = 20 << 20;
  // Large bodies that never come take their room at once. Answers that nobody reads.
  for (const auto& [requete, nombre] : {std::pair("POST /echo HTTP/1.1\r\nContent-Length: 3000000\r\n\r\n", 12),
                                        std::pair("GET /gros HTTP/1.1\r\n\r\n", 6)}) {
    Client calme = Connecter();
    Demander(calme, "GET /ok HTTP/1.1\r\n\r\n");
    std::vector<Client> lents;
    for (int i = 0; i < nombre; ++i) {
      lents.push_back(Connecter());
      Envoyer(lents.back().prise, requete);
      EXPECT_THAT(Demander("GET /ok HTTP/1.1\r\n\r\n"), EndsWith("bien"));
      EXPECT_LE(serveur.OctetsRetenus(), serveur.OctetsRetenusMax);
    }
    EXPECT_GT(serveur.OctetsRetenus(), serveur.OctetsRetenusMax / 4);
    EXPECT_LT(serveur.NombreConnexions(), lents.size());
    EXPECT_THAT(Demander(calme, "GET /ok HTTP/1.1\r\n\r\n"), EndsWith("bien"));
    lents.clear();
    while (serveur.NombreConnexions() > 1) boucle.Tourner(false);
    EXPECT_EQ(serveur.OctetsRetenus(), 0u);
  }
}

// The proxy of these visitors stands on this machine.
std::string RequeteDe(std::string_view visiteur, std::string_view requete) {
  return std::string(requete) + " HTTP/1.1\r\nX-Forwarded-For: " + std::string(visiteur) + "\r\n";
}

TEST_F(ServeurHttp, WhoHoldsMostGivesWay) {
  Lier(GRH_Get, "gros",
       [](auto&, auto& reponse) { reponse.CorpsStream = std::make_shared<TContenuHttp>(Octets(8 << 20, 'a')); });
  Lier(GRH_Post, "depot", [](auto&, auto& reponse) { reponse.Corps = "bien"; });
  serveur.OctetsRetenusMax = 4 * TraitementEssai::kTailleMax;
  const std::string corps(TraitementEssai::kTailleMax, 'x');
  Client calme = Connecter();
  Envoyer(calme.prise,
          RequeteDe("10.0.0.1", "POST /depot") + "Content-Length: " + std::to_string(corps.size()) + "\r\n\r\n");
  std::vector<Client> lents;
  const auto encombrer = [&](std::string_view requete, std::string_view entete, std::size_t nombre) {
    for (const std::size_t fin = lents.size() + nombre; lents.size() < fin;) {
      lents.push_back(Connecter());
      Envoyer(lents.back().prise, RequeteDe("10.0.0.66", requete).append(entete).append("\r\n"));
      EXPECT_THAT(Demander("GET /ok HTTP/1.1\r\n\r\n"), EndsWith("bien"));
      EXPECT_LE(serveur.OctetsRetenus(), serveur.OctetsRetenusMax);
    }
  };
  encombrer("POST /echo", "Content-Length: 1000000\r\n", 120);
  EXPECT_GT(serveur.NombreConnexions(), lents.size());  // what is only announced takes no room
  encombrer("POST /echo", "Content-Length: 3000000\r\n", 20);
  encombrer("GET /gros", "", 10);
  EXPECT_LT(serveur.NombreConnexions(), lents.size());
  for (std::size_t envoyes = 0; envoyes < corps.size(); boucle.Tourner(false)) {
    const std::ptrdiff_t passes = Envoyer(calme.prise, std::string_view(corps).substr(envoyes));
    ASSERT_NE(passes, kPriseFermee);
    envoyes += static_cast<std::size_t>(passes);
  }
  EXPECT_EQ(Attendre(calme, 1).size(), 1u);
}

TEST_F(ServeurHttp, ManyStrangersGiveWayToWhoHasSignedIn) {
  serveur.OctetsRetenusMax = 4 * TraitementEssai::kTailleMax;
  serveur.SurEvenementPostSurCommunicationAvecServeur = [&](TQoConnexionHttp& connexion) {
    if (connexion.AdresseClient() == TIPAddress::Loopback()) connexion.Compte = serveur.Comptes.DeLaPersonne(1);
  };
  Client enseignant = Connecter();
  Envoyer(enseignant.prise,
          "POST /echo HTTP/1.1\r\nContent-Length: " + std::to_string(TraitementEssai::kTailleMax) + "\r\n\r\n");
  std::vector<Client> lents(20);
  for (Client& lent : lents) {
    lent = Connecter();
    const std::string adresse = "10.0.0." + std::to_string(&lent - lents.data());
    Envoyer(lent.prise, RequeteDe(adresse, "POST /echo") + "Content-Length: 6000000\r\n\r\n");
    EXPECT_THAT(Demander("GET /ok HTTP/1.1\r\n\r\n"), EndsWith("bien"));
  }
  EXPECT_LT(serveur.NombreConnexions(), lents.size());
  Lire(enseignant);
  EXPECT_FALSE(enseignant.ferme);
}

// A hundred addresses, of which each holds less than any upload.
TEST_F(ServeurHttp, StrangersWhoHoldLittleGiveWayTogether) {
  serveur.OctetsRetenusMax = 4 * TraitementEssai::kTailleMax;
  serveur.SurEvenementPostSurCommunicationAvecServeur = [&](TQoConnexionHttp& connexion) {
    if (connexion.AdresseClient() == TIPAddress::Loopback()) connexion.Compte = serveur.Comptes.DeLaPersonne(1);
  };
  const auto envoyer = [&](Client& client, std::string_view octets) {
    while (!octets.empty() && !client.ferme) {
      const std::ptrdiff_t passes = Envoyer(client.prise, octets);
      client.ferme = passes == kPriseFermee;
      if (passes > 0) octets.remove_prefix(static_cast<std::size_t>(passes));
      boucle.Tourner(false);
    }
  };
  const std::string corps(TraitementEssai::kTailleMax, 'x');
  Client enseignant = Connecter();
  envoyer(enseignant, "POST /echo HTTP/1.1\r\nContent-Length: " + std::to_string(corps.size()) + "\r\n\r\n");
  std::vector<Client> etrangers(100);
  for (Client& etranger : etrangers) {
    etranger = Connecter();
    const std::string adresse = "10.0.0." + std::to_string(&etranger - etrangers.data());
    envoyer(etranger, RequeteDe(adresse, "POST /echo") + "Content-Length: 2000000\r\n\r\n" + corps.substr(0, 900'000));
  }
  EXPECT_LT(serveur.NombreConnexions(), etrangers.size());
  envoyer(enseignant, corps);
  EXPECT_EQ(Attendre(enseignant, 1).size(), 1u);
}

TEST_F(ServeurHttp, WhoHasMostConnectionsMakesRoomWhenDescriptorsRunOut) {
  const std::string requete = RequeteDe("10.0.0.1", "GET /ok") + "\r\n";
  Client ancien = Connecter();
  Demander(ancien, requete);
  std::vector<Client> inactifs(200);
  for (Client& inactif : inactifs) inactif = Connecter();
  Client nouveau = Connecter();
  Envoyer(nouveau.prise, requete);

  // The sanitizer needs a descriptor when it meets a type for the first time.
  const std::system_error rencontree{std::error_code{}};

  rlimit avant{};
  getrlimit(RLIMIT_NOFILE, &avant);
  const rlimit peu{static_cast<rlim_t>(nouveau.prise.Numero() + 100), avant.rlim_max};
  setrlimit(RLIMIT_NOFILE, &peu);
  for (int tours = 0; tours < 10'000 && nouveau.recu.empty(); ++tours) {
    boucle.Tourner(false);
    Lire(nouveau);
  }
  setrlimit(RLIMIT_NOFILE, &avant);
  EXPECT_THAT(nouveau.recu, EndsWith("bien"));
  EXPECT_THAT(Demander(ancien, requete), EndsWith("bien"));
}

TEST_F(ServeurHttp, SlowRequestsOfOneClientLetTheOthersThrough) {
  std::string servis;
  Lier(GRH_Get, "lent", [&](auto&, auto&) {
    servis += 'l';
    std::this_thread::sleep_for(3ms);
  });
  Lier(GRH_Get, "vif", [&](auto&, auto&) { servis += 'v'; });
  Client lent = Connecter(), vif = Connecter();
  while (serveur.NombreConnexions() < 2) boucle.Tourner(false);
  std::string requetes;
  for (int i = 0; i < 10; ++i) requetes += "GET /lent HTTP/1.1\r\n\r\n";
  Envoyer(lent.prise, requetes);
  while (servis.empty()) boucle.Tourner(false);
  Demander(vif, "GET /vif HTTP/1.1\r\n\r\n");
  EXPECT_LE(servis.find('v'), 3u) << servis;
  EXPECT_EQ(Attendre(lent, 10).size(), 10u);
}

TEST_F(ServeurHttp, AllConnectionsOfOneVisitorHaveOneTurn) {
  std::string servis;
  Lier(GRH_Get, "lent", [&](auto&, auto&) {
    servis += 'l';
    std::this_thread::sleep_for(3ms);
  });
  Lier(GRH_Get, "vif", [&](auto&, auto&) { servis += 'v'; });
  std::vector<Client> clients(20);
  for (Client& client : clients) client = Connecter();
  // All of them have served him before, as those of a proxy may.
  for (Client& client : clients) Demander(client, RequeteDe("10.0.0.66", "GET /ok") + "\r\n");
  for (Client& client : clients) {
    const bool dernier = &client == &clients.back();
    Envoyer(client.prise, dernier ? RequeteDe("10.0.0.1", "GET /vif") + "\r\n"
                                  : RequeteDe("10.0.0.66", "GET /lent") + "Connection: close\r\n\r\n");
  }
  for (Client& client : clients) EXPECT_EQ(Attendre(client, 1).size(), 1u);
  EXPECT_LE(servis.find('v'), 2u) << servis;
}

TEST_F(ServeurHttp, WhoAsksAgainAtOnceGetsInLineBehindTheOthers) {
  Lier(GRH_Get, "lent", [&](auto&, auto&) { std::this_thread::sleep_for(1ms); });
  std::vector<Client> clients(8);
  std::vector<int> servis(clients.size());
  for (Client& client : clients) client = Connecter();
  for (Client& client : clients) Envoyer(client.prise, "GET /lent HTTP/1.1\r\n\r\n");
  while (std::ranges::max(servis) < 10) {
    for (std::size_t i = 0; i < clients.size(); ++i)
      servis[i] += DemanderEncore(clients[i], "GET /lent HTTP/1.1\r\n\r\n");
  }
  EXPECT_GE(std::ranges::min(servis), 8);
}

TEST_F(ServeurHttp, ManyWithSlowRequestsDoNotHoldUpTheHelperThread) {
  int lents = 0;
  Lier(GRH_Get, "lent", [&](auto&, auto&) {
    ++lents;
    std::this_thread::sleep_for(2100us);
  });
  Lier(GRH_Get, "long", [](auto&, auto& reponse) {
    reponse.CorpsStream = std::make_shared<TContenuHttp>([] { return TContenuHttp::Formes{"long", {}}; }, 1000);
  });
  std::vector<Client> clients(10);
  const auto requete = [&](const Client& client) {
    return RequeteDe("10.0.0." + std::to_string(&client - clients.data()), "GET /lent") + "\r\n";
  };
  for (Client& client : clients) {
    client = Connecter();
    Envoyer(client.prise, requete(client));
  }
  const auto insister = [&] {
    for (Client& client : clients) DemanderEncore(client, requete(client));
  };
  while (lents < 300) insister();
  Client calme = Connecter();
  Envoyer(calme.prise, "GET /long HTTP/1.1\r\n\r\n");
  for (const int avant = lents; calme.recu.empty() && lents < avant + 100; Lire(calme)) insister();
  EXPECT_THAT(calme.recu, EndsWith("long"));
}

// Connections of proxies, each with requests of several visitors in a row, in pieces, slow and large ones, read late or
// dropped half way.
TEST_F(ServeurHttp, WhateverVisitorsDoTheyAreAnsweredInOrderAndLeaveNothingBehind) {
  std::mt19937 hasard(static_cast<unsigned>(testing::UnitTest::GetInstance()->random_seed()));
  const auto tirer = [&](std::size_t n) { return hasard() % n; };
  Lier(GRH_Get, "lent", [&](auto& connexion, auto& reponse) {
    std::this_thread::sleep_for(std::chrono::microseconds(tirer(800)));
    reponse.Corps = connexion.Requete.Parametres;
  });
  Lier(GRH_Get, "long", [](auto& connexion, auto& reponse) {
    reponse.CorpsStream = std::make_shared<TContenuHttp>(
        [texte = std::string(connexion.Requete.Parametres)] {
          return TContenuHttp::Formes{texte, {}};
        },
        1000);
  });
  serveur.SurEvenementPostSurCommunicationAvecServeur = [&](TQoConnexionHttp& connexion) {
    if (tirer(2) == 0) connexion.Compte = serveur.Comptes.DeLaPersonne(1);
  };
  std::vector<TComptesVisiteurs::Compte> comptes = {serveur.Comptes.DeLaPersonne(1),
                                                    serveur.Comptes.DeLAdresse(TIPAddress::Loopback())};
  for (int i = 0; i < 5; ++i)
    comptes.push_back(serveur.Comptes.DeLAdresse(*TIPAddress::TryParse("10.0.0." + std::to_string(i))));

  struct Visite {
    Client client;
    std::string aDire;
    std::vector<std::string> attendues;
  };
  std::vector<Visite> visites(30);
  for (const std::size_t retenus : {std::size_t{80} << 20, std::size_t{1} << 20}) {
    serveur.OctetsRetenusMax = retenus;
    for (Visite& visite : visites) visite = {Connecter(), "", {}};
    const auto demander = [&](Visite& visite) {
      const std::string adresse = "10.0.0." + std::to_string(tirer(5));
      const std::string marque = std::to_string(hasard());
      const std::string corps = marque + std::string(tirer(20) == 0 ? 300'000 : tirer(9), 'x');
      const char* page = tirer(2) == 0 ? "GET /lent?" : "GET /long?";
      const bool post = tirer(3) == 0;
      visite.attendues.push_back(post ? corps : marque);
      visite.aDire += post ? RequeteDe(adresse, "POST /echo") + "Content-Length: " + std::to_string(corps.size()) +
                                 "\r\n\r\n" + corps
                           : RequeteDe(adresse, page + marque) + "\r\n";
    };
    const auto dire = [&](Visite& visite, std::size_t taille) {
      const std::ptrdiff_t dits = Envoyer(visite.client.prise, std::string_view(visite.aDire).substr(0, taille));
      visite.client.ferme |= dits == kPriseFermee;
      if (dits > 0) visite.aDire.erase(0, static_cast<std::size_t>(dits));
    };
    for (int pas = 0; pas < 3000; ++pas) {
      Visite& visite = visites[tirer(visites.size())];
      if (tirer(50) == 0) visite = {Connecter(), "", {}};
      if (tirer(2) == 0) demander(visite);
      if (tirer(3) > 0) dire(visite, tirer(2) == 0 ? tirer(200) : visite.aDire.size());
      if (tirer(4) == 0) Lire(visite.client);
      boucle.Tourner(false);
    }
    for (Visite& visite : visites) {
      while (!visite.aDire.empty() && !visite.client.ferme) {
        dire(visite, visite.aDire.size());
        boucle.Tourner(false);
        Lire(visite.client);
      }
      const std::vector<std::string> reponses = Attendre(visite.client, visite.attendues.size());
      const bool delestee = visite.client.ferme && retenus == std::size_t{1} << 20;
      if (!delestee) ASSERT_EQ(reponses.size(), visite.attendues.size());
      for (std::size_t i = 0; i < reponses.size(); ++i)
        EXPECT_TRUE(reponses[i].ends_with("\r\n\r\n" + visite.attendues[i]));
    }
    for (Visite& visite : visites) visite.client.prise = {};
    while (serveur.NombreConnexions() > 0) boucle.Tourner(false);
    EXPECT_EQ(serveur.OctetsRetenus(), 0u);
    for (const auto& compte : comptes) EXPECT_EQ(compte->Octets + compte->EnAttente, 0u);
  }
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
