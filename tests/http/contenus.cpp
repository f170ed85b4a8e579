// Bodies that take long to prepare, and files of all kinds.
#include "http/contenu.h"

#include <atomic>
#include <future>
#include <thread>

#include "tests/http/decompresser.h"
#include "tests/http/serveur_essai.h"

using testing::AllOf;
using testing::EndsWith;
using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;
using namespace std::chrono_literals;

namespace {

std::string Texte(std::size_t taille) {
  std::string texte;
  for (std::size_t i = 0; texte.size() < taille; ++i) texte += std::to_string(i) + ' ';
  return texte.substr(0, taille);
}

// It repeats itself, but not within the window of deflate.
// Bytes that this process has read from files so far.
std::size_t OctetsLus() {
  std::ifstream compte("/proc/self/io");
  std::string mot;
  std::size_t octets = 0;
  compte >> mot >> octets;
  return octets;
}

const std::string kDeflate = " HTTP/1.1\r\nAccept-Encoding: gzip, deflate\r\n\r\n";

std::size_t Longueur(const std::string& reponse) {
  return std::stoul(reponse.substr(reponse.find("Content-Length: ") + 16, 20));
}

class Contenus : public ServeurHttp {
 protected:
  Contenus() { ServirLesFichiers(); }
  // One that was written in this moment is opened for each request.
  void Publier(const std::string& nom, const std::string& contenu) {
    ServeurHttp::Publier(nom, contenu);
    std::this_thread::sleep_for(25ms);
  }
  // The files "0.txt", "1.txt" and so on, over one connection.
  void DemanderLesCourts(int premier, int fin) {
    std::string requetes;
    for (int i = premier; i < fin; ++i) requetes += "GET /" + std::to_string(i) + ".txt HTTP/1.1\r\n\r\n";
    Client client = Connecter();
    Envoyer(client.prise, requetes);
    EXPECT_THAT(Attendre(client, static_cast<std::size_t>(fin - premier)), testing::Each(EndsWith("court")));
  }
  std::vector<std::string> DemanderEnsemble(std::size_t nombre, const std::string& requete) {
    std::vector<Client> clients(nombre);
    for (Client& client : clients) {
      client = Connecter();
      Envoyer(client.prise, requete);
    }
    std::vector<std::string> reponses;
    for (Client& client : clients) {
      for (std::string& reponse : Attendre(client, 1, requete.starts_with("HEAD"))) {
        reponses.push_back(std::move(reponse));
      }
    }
    return reponses;
  }
};

TEST_F(Contenus, AWholeClassOpensADocumentWhichIsReadOnce) {
  const std::string texte = Texte(1 << 20);
  Publier("cours.txt", texte);
  const std::size_t avant = OctetsLus();
  const auto reponses = DemanderEnsemble(50, "HEAD /cours.txt" + kDeflate);
  EXPECT_EQ(reponses.size(), 50u);
  EXPECT_THAT(reponses, testing::Each(AllOf(StartsWith("HTTP/1.1 200"), HasSubstr("Content-Encoding: deflate"))));
  EXPECT_LT(OctetsLus() - avant, 3 * texte.size());  // for its checksum, a trial, and to compress it
  const std::string reponse = Demander("GET /cours.txt" + kDeflate);
  EXPECT_EQ(Longueur(reponse), Longueur(reponses[0]));
  EXPECT_TRUE(DecompresserCorps(reponse.substr(reponse.find("\r\n\r\n") + 4), texte.size()) == texte);
}

class Fabrique : public ServeurHttp {
 protected:
  // "/long?TEXT" is made by the helper thread, which begins with none before `Ouvrir`.
  Fabrique() {
    Lier(GRH_Get, "long", [this](auto& connexion, auto& reponse) {
      const std::string texte(connexion.Requete.Parametres);
      reponse.CorpsStream = std::make_shared<TContenuHttp>(
          [this, texte] {
            FOuverte.wait();
            const std::lock_guard verrou(FVerrou);
            FFaits += texte;
            return TContenuHttp::Formes{texte, {}};
          },
          1000);
    });
  }
  ~Fabrique() override { Ouvrir(); }

  void Ouvrir() {
    if (!std::exchange(FEstOuverte, true)) FPermission.set_value();
  }
  std::string Faits() {
    const std::lock_guard verrou(FVerrou);
    return FFaits;
  }
  Client Envoie(const std::string& visiteur, const std::string& texte) {
    Client client = Connecter();
    Envoyer(client.prise, "GET /long?" + texte + " HTTP/1.1\r\nX-Forwarded-For: 10.0.0." + visiteur + "\r\n\r\n");
    const std::size_t avant = ecouteur->evenements.size();
    while (ecouteur->evenements.size() == avant) boucle.Tourner(false);
    return client;
  }

 private:
  std::promise<void> FPermission;
  const std::shared_future<void> FOuverte = FPermission.get_future().share();
  bool FEstOuverte = false;
  std::mutex FVerrou;
  std::string FFaits;
};

TEST_F(Fabrique, WhoHangsUpLeavesNothingToDoBehind) {
  std::vector<Client> clients;
  for (const char* texte : {"a", "b", "c", "d"}) clients.push_back(Envoie("1", texte));
  for (const std::size_t parti : {1, 2}) clients[parti].prise = {};
  while (serveur.NombreConnexions() > 2) boucle.Tourner(false);
  Ouvrir();
  for (const std::size_t reste : {0, 3}) EXPECT_EQ(Attendre(clients[reste], 1).size(), 1u);
  EXPECT_EQ(Faits(), "ad");
}

TEST_F(Fabrique, OneVisitorWithManyLongAnswersHoldsUpNobody) {
  std::vector<Client> clients;
  for (int i = 0; i < 20; ++i) clients.push_back(Envoie("66", "e"));
  clients.push_back(Envoie("1", "v"));
  Ouvrir();
  for (Client& client : clients) EXPECT_EQ(Attendre(client, 1).size(), 1u);
  EXPECT_EQ(Faits().find('v'), 1u) << Faits();
}

TEST_F(ServeurHttp, AllWhoWaitHearOfAFailureAndTheNextOneTriesAgain) {
  std::atomic<int> essais = 0;
  std::promise<void> permission;
  const auto contenu = std::make_shared<TContenuHttp>(
      [&, attente = permission.get_future().share()] {
        attente.wait();
        if (++essais == 1) throw std::runtime_error("disque plein");
        return TContenuHttp::Formes{"enfin", {}};
      },
      1000);
  Lier(GRH_Get, "long", [&](auto&, auto& reponse) { reponse.CorpsStream = contenu; });
  std::vector<Client> clients(5);
  for (Client& client : clients) {
    client = Connecter();
    Envoyer(client.prise, "GET /long HTTP/1.1\r\n\r\n");
  }
  while (std::ranges::count(ecouteur->evenements, "entete /long") < std::ssize(clients)) boucle.Tourner(false);
  permission.set_value();
  for (Client& client : clients) EXPECT_THAT(Attendre(client, 1), testing::ElementsAre(HasSubstr("disque plein")));
  EXPECT_EQ(essais, 1);
  EXPECT_THAT(Demander(clients[0], "GET /long HTTP/1.1\r\n\r\n"), EndsWith("enfin"));
}

}  // namespace
