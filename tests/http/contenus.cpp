// Bodies that take long to prepare, and files of all kinds.
#include "http/contenu.h"

#include <sys/resource.h>

#include <atomic>
#include <csignal>
#include <future>
#include <random>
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

// The numbers keep growing, so the text shrinks well without being one endless repetition.
std::string Texte(std::size_t taille) {
  std::string texte;
  for (std::size_t i = 0; texte.size() < taille; ++i) texte += std::to_string(i) + ' ';
  return texte.substr(0, taille);
}

// It repeats itself, but not within the window of deflate.
std::string Photo(std::size_t taille) {
  // The fixed seed gives the same picture in every run. Its pattern is 64 KiB long and deflate
  // looks back 32 KiB at most, so the repetition saves nothing.
  std::mt19937 hasard(7);
  std::string motif(64 << 10, '\0'), photo;
  for (char& octet : motif) octet = static_cast<char>(hasard());
  while (photo.size() < taille) photo += motif;
  return photo.substr(0, taille);
}

// Bytes that this process has read from files so far.
std::size_t OctetsLus() {
  // The first line, "rchar", counts what read calls return, even from the page cache. A file read
  // twice therefore counts twice.
  std::ifstream compte("/proc/self/io");
  std::string mot;
  std::size_t octets = 0;
  compte >> mot >> octets;
  return octets;
}

// Files without a name that are open in the folder for temporary files.
std::ptrdiff_t Provisoires() {
  const std::string dossier = std::filesystem::temp_directory_path().string() + "/";
  return std::ranges::count_if(std::filesystem::directory_iterator("/proc/self/fd"), [&](const auto& descripteur) {
    // A descriptor may be closed while the folder is walked. The error then leaves an empty path,
    // which isn't counted.
    std::error_code ferme;
    const std::string fichier = read_symlink(descripteur.path(), ferme).string();
    return fichier.starts_with(dossier) && fichier.ends_with(" (deleted)");
  });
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
    // Tests with hundreds of files call ServeurHttp::Publier and sleep once at the end, since 300
    // files at 25 ms would take 7.5 seconds.
    ServeurHttp::Publier(nom, contenu);
    std::this_thread::sleep_for(25ms);
  }
  // The files "0.txt", "1.txt" and so on, over one connection.
  void DemanderLesCourts(int premier, int fin) {
    std::string requetes;
    for (int i = premier; i < fin; ++i) requetes += "GET /" + std::to_string(i) + ".txt HTTP/1.1\r\n\r\n";
    Client client = Connecter();
    // The requests go out in one piece, without waiting for the replies between them.
    Envoyer(client.prise, requetes);
    EXPECT_THAT(Attendre(client, static_cast<std::size_t>(fin - premier)), testing::Each(EndsWith("court")));
  }
  std::vector<std::string> DemanderEnsemble(std::size_t nombre, const std::string& requete) {
    std::vector<Client> clients(nombre);
    // Everybody connects and sends before the first reply is awaited, so that the requests
    // overlap.
    for (Client& client : clients) {
      client = Connecter();
      Envoyer(client.prise, requete);
    }
    std::vector<std::string> reponses;
    for (Client& client : clients) {
      // Attendre has to know of a HEAD, whose reply announces a length but has no body.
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
  // HEAD must announce the length of the compressed body, so it causes the same work as GET. If
  // each request did it alone, 50 MiB would be read at least once.
  const auto reponses = DemanderEnsemble(50, "HEAD /cours.txt" + kDeflate);
  EXPECT_EQ(reponses.size(), 50u);
  EXPECT_THAT(reponses, testing::Each(AllOf(StartsWith("HTTP/1.1 200"), HasSubstr("Content-Encoding: deflate"))));
  EXPECT_LT(OctetsLus() - avant, 3 * texte.size());  // for its checksum, a trial, and to compress it
  const std::string reponse = Demander("GET /cours.txt" + kDeflate);
  EXPECT_EQ(Longueur(reponse), Longueur(reponses[0]));
  EXPECT_TRUE(DecompresserCorps(reponse.substr(reponse.find("\r\n\r\n") + 4), texte.size()) == texte);
}

TEST_F(Contenus, WhatDoesNotShrinkIsSentAsItIs) {
  const std::string texte = Texte(400'000), photo = Photo(400'000);
  // The two mixed files show that the beginning doesn't decide: the presentation starts with text
  // and is sent as it is, while the report starts with a picture and is compressed.
  const struct {
    std::string nom, contenu;
    bool comprime;
  } cas[] = {
      {"icone.png", Photo(9000), true},  // from memory, where it costs nothing
      {"page.txt", Texte(9000), true},
      {"vignette.jpg", Photo(200'000), false},
      {"liste.txt", Texte(200'000), true},
      {"photo.jpg", photo, false},
      {"presentation.ppt", Texte(100'000) + photo + photo + photo, false},
      {"rapport.doc", photo + texte + texte, true},
      {"annuaire.txt", texte, true},
  };
  for (const auto& [nom, contenu, comprime] : cas) {
    Publier(nom, contenu);
    const std::ptrdiff_t provisoires = Provisoires();
    // The second round meets a file that is already known and must get the same answer as the
    // first.
    for (int i = 0; i < 2; ++i) {
      const std::string reponse = Demander("GET /" + nom + kDeflate),
                        entete = reponse.substr(0, reponse.find("\r\n\r\n"));
      const std::string corps = reponse.substr(entete.size() + 4);
      EXPECT_EQ(entete.find("Content-Encoding: deflate") != std::string::npos, comprime) << nom;
      EXPECT_TRUE((comprime ? DecompresserCorps(corps, contenu.size()) : corps) == contenu) << nom;
      EXPECT_EQ(Demander("HEAD /" + nom + kDeflate), entete + "\r\n\r\n");
      EXPECT_TRUE(Demander("GET /" + nom + " HTTP/1.1\r\n\r\n").ends_with("\r\n\r\n" + contenu)) << nom;
    }
    // A temporary file stays open just for a compressed copy of a file above this size. One that
    // was begun and given up must be closed again.
    EXPECT_EQ(Provisoires() - provisoires, comprime && contenu.size() > TContenuHttp::kTailleMaxSurBoucle) << nom;
    // The smallest file has 9000 bytes, so fewer than 5000 show that none is read again.
    const std::size_t avant = OctetsLus();
    Demander("HEAD /" + nom + kDeflate);
    EXPECT_LT(OctetsLus() - avant, 5000u) << nom;  // it is known by now
  }
}

TEST_F(Contenus, WithoutRoomForACompressedCopyTheFileItselfIsSent) {
  const std::string texte = Texte(1 << 20);
  Publier("plein.txt", texte);
  Publier("absent.txt", texte);
  // No file may grow beyond 128 KiB for a while. The signal for this would end the process, so it
  // is ignored and the write fails instead. Limit and signal hold for the whole process and are
  // put back before the next request.
  rlimit avant{};
  getrlimit(RLIMIT_FSIZE, &avant);
  const rlimit peu{1 << 17, avant.rlim_max};
  const auto ignorer = std::signal(SIGXFSZ, SIG_IGN);
  setrlimit(RLIMIT_FSIZE, &peu);
  const std::string plein = Demander("GET /plein.txt" + kDeflate);
  setrlimit(RLIMIT_FSIZE, &avant);
  std::signal(SIGXFSZ, ignorer);

  const char* dossier = std::getenv("TMPDIR");
  // Copied, because setenv may invalidate the pointer that getenv returned.
  const std::string habituel = dossier ? dossier : "";
  // This folder doesn't exist, so the temporary file can't even be created.
  setenv("TMPDIR", (this->dossier + "/nulle/part").c_str(), 1);
  const std::string absent = Demander("GET /absent.txt" + kDeflate);
  habituel.empty() ? unsetenv("TMPDIR") : setenv("TMPDIR", habituel.c_str(), 1);

  for (const std::string& reponse : {plein, absent}) {
    EXPECT_THAT(reponse.substr(0, 400), AllOf(StartsWith("HTTP/1.1 200"), Not(HasSubstr("Content-Encoding"))));
    EXPECT_TRUE(reponse.ends_with("\r\n\r\n" + texte));
  }
}

// A telephone far from the next mast, while others look through all documents of the school.
TEST_F(Contenus, ASlowDownloadOutlivesThreeHundredOthers) {
  // 1 MiB against a document of 10 MiB.
  serveur.OctetsRetenusMax = 1 << 20;
  // The 6 MiB in the middle don't shrink, so much is left to send after the first piece.
  const std::string texte = Texte(2 << 20) + Photo(6 << 20) + Texte(2 << 20);
  ServeurHttp::Publier("cours.txt", texte);
  for (int i = 0; i < 300; ++i) ServeurHttp::Publier(std::to_string(i) + ".txt", "court");
  std::this_thread::sleep_for(25ms);
  std::vector<Client> lents(2);
  for (Client& lent : lents) {
    lent = Connecter();
    Envoyer(lent.prise, "GET /cours.txt" + kDeflate);
    // Reading stops at the first bytes: the download has begun and then stands still while the
    // others are served.
    while (lent.recu.empty()) {
      boucle.Tourner(false);
      Lire(lent);
    }
  }
  DemanderLesCourts(0, 300);
  const std::size_t avant = OctetsLus();
  EXPECT_THAT(Demander("HEAD /cours.txt" + kDeflate), StartsWith("HTTP/1.1 200"));
  // Fewer than half of its bytes show that the document wasn't prepared a second time.
  EXPECT_LT(OctetsLus() - avant, texte.size() / 2);  // it is still known, and goes on being sent
  for (Client& lent : lents) {
    const auto reponses = Attendre(lent, 1);
    ASSERT_EQ(reponses.size(), 1u);
    EXPECT_TRUE(DecompresserCorps(reponses[0].substr(reponses[0].find("\r\n\r\n") + 4), texte.size()) == texte);
  }
}

TEST_F(Contenus, TheFileThatNobodyHasAskedForLongestIsForgotten) {
  const std::string texte = Texte(300'000);
  for (const char* nom : {"ancien.txt", "demande.txt"}) ServeurHttp::Publier(nom, texte);
  // With the two long ones this makes 257 files.
  for (int i = 0; i < 255; ++i) ServeurHttp::Publier(std::to_string(i) + ".txt", "court");
  std::this_thread::sleep_for(25ms);
  // "demande.txt" is asked for first, so by the order of arrival it would be the one to go. Asking
  // again after 100 short files makes "ancien.txt" the one whose last request is oldest.
  Demander("HEAD /demande.txt" + kDeflate);
  Demander("HEAD /ancien.txt" + kDeflate);
  DemanderLesCourts(0, 100);
  Demander("HEAD /demande.txt" + kDeflate);
  DemanderLesCourts(100, 255);
  const auto lusPour = [&](const std::string& nom) {
    const std::size_t avant = OctetsLus();
    Demander("HEAD /" + nom + kDeflate);
    return OctetsLus() - avant;
  };
  EXPECT_LT(lusPour("demande.txt"), 5000u);
  // More than the size of the file means that it was read again from the start.
  EXPECT_GT(lusPour("ancien.txt"), texte.size());
}

TEST_F(Contenus, WhoIsReadingADocumentGetsItWholeWhenAnotherTakesItsPlace) {
  const std::string photo = Photo(12 << 20), nouvelle = Texte(2000);
  Publier("photo.jpg", photo);
  Client lent = Connecter();
  Envoyer(lent.prise, "GET /photo.jpg" + kDeflate);
  // Once the first bytes are here the server has the old file open.
  while (lent.recu.empty()) {
    boucle.Tourner(false);
    Lire(lent);
  }
  std::ofstream(dossier + "/nouvelle") << nouvelle;
  // Renaming changes what the name points to. The old file lives on without a name as long as a
  // descriptor is open, so the slow reader can finish it.
  std::filesystem::rename(dossier + "/nouvelle", dossier + "/photo.jpg");
  EXPECT_THAT(Demander("GET /photo.jpg HTTP/1.1\r\n\r\n"), StartsWith("HTTP/1.1 404"));  // it was not declared
  const auto reponses = Attendre(lent, 1);
  ASSERT_EQ(reponses.size(), 1u);
  EXPECT_TRUE(reponses[0].ends_with("\r\n\r\n" + photo));
}

TEST(ContenuHttp, CompressedCopiesTakeNoMoreThanTheirRoomAndAreNeverHalfOfAFile) {
  const Octets texte = Texte(1 << 20);
  // The room is shared by the contents below: half of 1 MiB, or 524,288 bytes. A compressed copy
  // takes from it and gives back when its content dies.
  const auto place = std::make_shared<std::uint64_t>(texte.size() / 2);  // for one of them
  TZCompresseurHttp compresseur;
  enum class Suite { Compresse, TelQuel, CoupeAvant };
  const auto compresser = [&](Suite suite) {
    Descripteur fichier = CreerFichierProvisoire();
    AjouterMorceau(fichier, texte);
    // The file is now half as long as the size announced below, as if it had been cut while being
    // read. The copy must then be given up.
    if (suite == Suite::CoupeAvant) CouperFichier(fichier, texte.size() / 2);
    const auto contenu = std::make_shared<TContenuHttp>(std::move(fichier), texte.size(), place);
    // A null pointer means that nothing is decided yet. Once the work has been computed and then
    // retained, Deflate returns either the copy or the address of Brut, which stands for the file
    // as it is.
    EXPECT_EQ(contenu->Deflate(compresseur), nullptr);
    const TTravailLong travail = contenu->PreparerDeflate();
    travail.Calculer();
    travail.Retenir();
    EXPECT_EQ(contenu->Deflate(compresseur) != &contenu->Brut(), suite == Suite::Compresse);
    return contenu;
  };
  // `premier` stays alive and holds the room, so the third content goes without a copy. It dies at
  // the end of the round, and the second round succeeds only if the room came back.
  for (int i = 0; i < 2; ++i) {
    compresser(Suite::CoupeAvant);
    const auto premier = compresser(Suite::Compresse);
    compresser(Suite::TelQuel);
  }
  EXPECT_EQ(*place, texte.size() / 2);
  *place = 0;
  // Without any room the work must stop before it has read the whole file.
  const std::size_t avant = OctetsLus();
  compresser(Suite::TelQuel);
  EXPECT_LT(OctetsLus() - avant, texte.size());  // not all of it for nothing
}

// Holds the helper thread at a gate, so that a test can line up requests first and then see from
// the letters in FFaits which were made and in what order. The loop runs in the thread of the
// test.
class Fabrique : public ServeurHttp {
 protected:
  // "/long?TEXT" is made by the helper thread, which begins with none before `Ouvrir`.
  Fabrique() {
    Lier(GRH_Get, "long", [this](auto& connexion, auto& reponse) {
      // Copied, because the work runs later in another thread and the connection may be gone by
      // then.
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
  // A test that ends early would otherwise leave the helper thread waiting. This runs before the
  // members and the base class are destroyed.
  ~Fabrique() override { Ouvrir(); }

  void Ouvrir() {
    // A promise can be set once and throws the second time, and the destructor opens the gate
    // again after the tests have done so.
    if (!std::exchange(FEstOuverte, true)) FPermission.set_value();
  }
  std::string Faits() {
    const std::lock_guard verrou(FVerrou);
    return FFaits;
  }
  // Returns when the listener has noted a new event, so that requests arrive in the order of the
  // calls. The header tells visitors apart who all come from this machine.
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
  // Assigning an empty socket closes the connection. The gate may open only after the server has
  // noticed both, or their work could still be done.
  for (const std::size_t parti : {1, 2}) clients[parti].prise = {};
  while (serveur.NombreConnexions() > 2) boucle.Tourner(false);
  Ouvrir();
  for (const std::size_t reste : {0, 3}) EXPECT_EQ(Attendre(clients[reste], 1).size(), 1u);
  // Neither "b" nor "c" was made for the visitors who left.
  EXPECT_EQ(Faits(), "ad");
}

TEST_F(Fabrique, OneVisitorWithManyLongAnswersHoldsUpNobody) {
  std::vector<Client> clients;
  for (int i = 0; i < 20; ++i) clients.push_back(Envoie("66", "e"));
  clients.push_back(Envoie("1", "v"));
  Ouvrir();
  for (Client& client : clients) EXPECT_EQ(Attendre(client, 1).size(), 1u);
  // The first "e" is already under way when "v" arrives. Then the other visitor has his turn,
  // before the remaining 19.
  EXPECT_EQ(Faits().find('v'), 1u) << Faits();
}

TEST_F(ServeurHttp, AllWhoWaitHearOfAFailureAndTheNextOneTriesAgain) {
  std::atomic<int> essais = 0;
  std::promise<void> permission;
  // All requests share this one content, and so one attempt. The gate holds it back until
  // everybody waits for it.
  const auto contenu = std::make_shared<TContenuHttp>(
      [&, attente = permission.get_future().share()] {
        attente.wait();
        if (++essais == 1) throw std::runtime_error("disque plein");
        return TContenuHttp::Formes{"enfin", {}};
      },
      1000);
  std::size_t demandes = 0;
  Lier(GRH_Get, "long", [&](auto&, auto& reponse) {
    ++demandes;
    reponse.CorpsStream = contenu;
  });
  std::vector<Client> clients(5);
  for (Client& client : clients) {
    client = Connecter();
    Envoyer(client.prise, "GET /long HTTP/1.1\r\n\r\n");
  }
  while (demandes < clients.size()) boucle.Tourner(false);
  permission.set_value();
  for (Client& client : clients) EXPECT_THAT(Attendre(client, 1), testing::ElementsAre(HasSubstr("disque plein")));
  EXPECT_EQ(essais, 1);
  // The failure isn't kept, and the connection that received it can still be used.
  EXPECT_THAT(Demander(clients[0], "GET /long HTTP/1.1\r\n\r\n"), EndsWith("enfin"));
}

}  // namespace
