// The program as users start it.
#include <fmt/format.h>
#include <gmock/gmock.h>
#include <poll.h>
#include <sys/wait.h>
#include <unistd.h>

#include <array>
#include <csignal>
#include <cstdio>
#include <cstring>

#include "plateforme/fichiers/fichiers.h"
#include "plateforme/processus.h"
#include "plateforme/reseau/prises.h"
#include "tests/application/dossier.h"

using testing::HasSubstr;

namespace fs = std::filesystem;

namespace {

class Programme : public testing::Test {
 protected:
  Programme() {
    for (const char* nom : {"Config.lng", "CxServeurHttp.fr.langue", "wwwroot"}) {
      fs::create_symlink(fs::path(PROGRAMME).parent_path() / nom, dossier / nom);
    }
    EXPECT_EQ(ExecuterCommande({ECOLE, dossier / "Ecole.cmx"}).code, 0);
  }
  ~Programme() override {
    if (processus > 0) kill(processus, SIGKILL), Attendre();
  }

  // Until it has said where the site is, or has ended.
  void Demarrer(const std::string& portVoulu, const std::string& base = "Ecole.cmx") {
    int tube[2];
    ASSERT_EQ(pipe(tube), 0);
    processus = fork();
    if (processus == 0) {
      dup2(tube[1], STDERR_FILENO);
      unsetenv("DISPLAY");
      setenv("ORSOLEN_DOSSIER", (dossier / "").c_str(), 1);
      setenv("ORSOLEN_REGISTRE_MACHINE", (dossier / "machine.reg").c_str(), 1);
      setenv("APPDATA", (dossier / "utilisateur").c_str(), 1);
      execl(PROGRAMME, PROGRAMME, "--", "--port", portVoulu.c_str(), "--base", (dossier / base).c_str(), nullptr);
      _exit(127);
    }
    close(tube[1]);
    erreurs.reset(fdopen(tube[0], "r"));
    std::array<char, 1024> ligne;
    while (port == 0 && std::fgets(ligne.data(), ligne.size(), erreurs.get())) {
      sortie += ligne.data();
      const char* site = std::strstr(ligne.data(), "http://localhost:");
      if (site) port = static_cast<std::uint16_t>(std::atoi(site + std::strlen("http://localhost:")));
    }
  }
  // Its exit code; -1 when a signal ended it.
  int Attendre() {
    int etat = 0;
    waitpid(std::exchange(processus, 0), &etat, 0);
    return WIFEXITED(etat) ? WEXITSTATUS(etat) : -1;
  }

  // What comes until the answer is whole, or until the server closes.
  static std::string LireReponse(const Descripteur& prise) {
    std::string recu, tampon(1 << 16, '\0');
    while (true) {
      const auto fin = recu.find("\r\n\r\n"), longueur = recu.find("Content-Length: ");
      if (fin != std::string::npos && recu.size() == fin + 4 + std::stoul(recu.substr(longueur + 16, 20))) return recu;
      pollfd attente{prise.Numero(), POLLIN, 0};
      if (poll(&attente, 1, 60'000) != 1) return "";
      const auto lus = Recevoir(prise, tampon.data(), tampon.size());
      if (lus == kPriseFermee) return "";
      recu.append(tampon, 0, static_cast<std::size_t>(lus));
    }
  }

  DossierDeTest dossier;
  pid_t processus = 0;
  std::unique_ptr<FILE, int (*)(FILE*)> erreurs{nullptr, std::fclose};
  std::string sortie;
  std::uint16_t port = 0;
};

TEST_F(Programme, StoppedUnderLoadItAnswersWhatWasAsked) {
  // More than the system takes from the program before the client reads.
  const fs::path traces = dossier / "Journaux/ServeurHttp/ServeurHttp/Traces";
  fs::create_directories(traces);
  RemplacerFichier(traces / "2011-02-23.txt", std::string(8 << 20, 'x'));
  Demarrer("0");
  ASSERT_NE(port, 0) << sortie;

  std::vector<Descripteur> clients;
  for (int i = 0; i < 200; ++i) clients.push_back(ConnecterTcp(TIPAddress::Loopback(), port));
  const auto demander = [&](std::size_t i, const std::string& chemin) {
    Envoyer(clients[i], "GET " + chemin + " HTTP/1.1\r\n\r\n");
  };
  const auto perdues = [&] {
    return std::ranges::count_if(clients, [](const Descripteur& client) { return LireReponse(client).empty(); });
  };
  for (std::size_t i = 0; i < clients.size(); ++i) demander(i, "/?FD=1");
  EXPECT_EQ(perdues(), 0);
  for (std::size_t i = 0; i < clients.size(); ++i) demander(i, i % 50 ? "/absent" : "/log.html?n=Traces&d=2011-02-23");
  kill(processus, SIGTERM);
  EXPECT_EQ(perdues(), 0);
  clients.clear();
  EXPECT_EQ(Attendre(), 0);
}

TEST_F(Programme, WithoutAMainServerDocumentsAreServedFromBesideTheBase) {
  Demarrer("0");
  ASSERT_NE(port, 0) << sortie;
  const fs::path document = *fs::directory_iterator(*fs::directory_iterator(dossier / "Ecole/DocumentsJoints"));
  const Descripteur client = ConnecterTcp(TIPAddress::Loopback(), port);
  Envoyer(client, "GET /" + document.lexically_relative(dossier / "Ecole").string() + " HTTP/1.1\r\n\r\n");
  EXPECT_TRUE(LireReponse(client).ends_with(LireFichier(document)));
}

TEST_F(Programme, ThePortOfTheCommandLineCountsWhateverTheSettingsSay) {
  RemplacerFichier(dossier / "CxServeurHttp.xcfg",
                   "<ROOT><PARAMETRESSERVEURHTTP><PORT>aucun</PORT></PARAMETRESSERVEURHTTP></ROOT>");
  Demarrer("0");
  EXPECT_NE(port, 0) << sortie;
}

TEST_F(Programme, ATakenPortEndsItWithAReason) {
  const Descripteur autre = EcouterTcp(TIPAddress(), 0, 1);
  Demarrer(std::to_string(PortLocal(autre)));
  EXPECT_EQ(port, 0);
  EXPECT_EQ(Attendre(), 1);
  EXPECT_THAT(sortie, HasSubstr("est déjà utilisé par un autre programme"));
}

TEST_F(Programme, ABaseThatCannotBeReadEndsItWithItsNameAndAReason) {
  RemplacerFichier(dossier / "Notes.txt", std::string(1000, 'x'));
  for (const auto& [base, raison] : {std::pair("Notes.txt", "n'est pas une base"), {"Absente.cmx", "n'existe pas"}}) {
    sortie.clear();
    Demarrer("0", base);
    ASSERT_EQ(port, 0);
    EXPECT_EQ(Attendre(), 1);
    EXPECT_THAT(sortie, testing::AllOf(HasSubstr(base), HasSubstr(raison)));
  }
  EXPECT_FALSE(fs::exists(dossier / "Absente.cmx"));
}

TEST_F(Programme, StartsWhereTheHomeOfItsAccountCannotBeWritten) {
  RemplacerFichier(dossier / "utilisateur", "");
  Demarrer("0");
  EXPECT_NE(port, 0) << sortie;
  EXPECT_THAT(sortie, HasSubstr("ne sont pas gardés"));
}

TEST(LigneDeCommande, WhatCannotWorkIsRefusedWithWhatToDo) {
  for (const auto& [parametres, conseil] : {std::pair("--desinstaller", "CxServeurHttp -- --port"),
                                            {"--port 8081", "CxServeurHttp -- --port"},
                                            {"-ST 99999 -- --installer", "de 1 à 65535"}}) {
    const std::string ligne =
        fmt::format("DISPLAY= timeout 60 '{}' {} 2>&1 </dev/null | grep -q -- '{}'", PROGRAMME, parametres, conseil);
    EXPECT_EQ(std::system(ligne.c_str()), 0) << parametres;
  }
}

TEST(Aide, IsToldAndNothingStarts) {
  for (const char* commande : {"'" PROGRAMME "' --help", "'" PROGRAMME "' -- --port 0 -h", "./run --help"}) {
    const std::string ligne = "aide=$(timeout 60 " + std::string(commande) + ") && echo $aide | grep -q -- --base";
    EXPECT_EQ(std::system(ligne.c_str()), 0) << commande;
  }
}

}  // namespace
