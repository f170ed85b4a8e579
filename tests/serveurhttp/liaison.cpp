// The program behind a main server.
#include <random>

#include "http/cryptage_internet.h"
#include "tests/serveur/deux_bouts.h"
#include "tests/serveur/processus.h"

using testing::HasSubstr;
using namespace std::chrono_literals;

namespace {

struct SiteRelie : DeuxBoutsEcole {
  struct Site {
    Processus programme;
    std::uint16_t port = programme.PortApres("http://localhost:");
  };

  // As the system starts the installed service.
  std::unique_ptr<Site> DemarrerSite(const std::string& nom, const std::string& compte = "3 WEBSECRET") {
    std::filesystem::create_directories(dossier / nom);
    RemplacerFichier(dossier / nom / "cle", "0123456789ABCDEF0");
    RemplacerFichier(dossier / nom / "identifiants",
                     TCryptageInternet::CrypterStringService(compte, "0123456789ABCDEF0"));
    return std::unique_ptr<Site>(new Site{Processus(
        {{PROGRAMME, "-P", "Demo", "-ST", std::to_string(port), "-SA", "localhost", "-svc", "--", "--port", "0"},
         dossier / nom})});
  }
  bool Scruter(const std::function<bool()>& vrai) {
    bool vu = false;
    const auto regard = boucle.Minuterie(10ms, true, [&] { vu = vu || vrai(); });
    return Attendre([&] { return vu; });
  }
  bool Montre(const Site& site, std::string_view texte) {
    return Scruter([&] { return Dialogueur(site.port).Page(calendrier).find(texte) < 1000; });
  }
  void Renommer(const std::string& nom) {
    serveur->Lien.Traiter([&] { serveur->Base.Ressource.Modifier(numero, [&](TypeRessource& r) { r.Nom = nom; }); });
  }

  const Cardinal numero = serveur->Base.Ressource.FIndexParGenreEtIdentifiant.Trouver(TypeGenreRessource::Professeur,
                                                                                      professeur.Identifiant);
  const std::string calendrier =
      "/Telechargements/ical/x.ics?g=0&id=" + std::to_string(serveur->Base.Ressource.NumeroEnIdent(numero));
};

TEST_F(SiteRelie, LentTheServiceLogsInByItselfAndOutlivesItsServer) {
  serveur.reset();
  EXPECT_EQ(Processus({{SERVEUR, fichier, "--compte", "web"}, dossier / "compte", "secret\n"}).Arreter(0), 0);
  const auto site = DemarrerSite("site");
  EXPECT_TRUE(Montre(*site, "HTTP/1.1 503"));
  for (const int signal : {SIGTERM, SIGKILL}) {
    Processus principal({{SERVEUR, fichier, "--port", std::to_string(port)}, dossier / "serveur"});
    EXPECT_TRUE(Montre(*site, "BEGIN:VCALENDAR")) << site->programme.Sortie();
    EXPECT_EQ(principal.Arreter(signal), signal == SIGTERM ? 0 : -1);
    EXPECT_TRUE(Montre(*site, "HTTP/1.1 503"));
  }
  EXPECT_EQ(site->programme.Arreter(SIGTERM), 0);
}

TEST_F(SiteRelie, LentTwoSitesShowEveryChangeThoughOneIsKilled) {
  serveur->Comptes.DefinirAdministrateur("web", "secret");
  const auto stable = DemarrerSite("stable");
  int rang = 0;
  auto flot = boucle.Minuterie(1ms, true, [&] { Renommer("N" + std::to_string(++rang)); });
  const unsigned graine = std::random_device()();
  SCOPED_TRACE(graine);
  std::mt19937 hasard(graine);
  for (int tour = 0; tour < 5; ++tour) {
    const auto victime = DemarrerSite("autre");
    const auto fin = boucle.Maintenant() + std::chrono::milliseconds(hasard() % 600);
    Attendre([&] { return boucle.Maintenant() >= fin; });
  }
  const auto autre = DemarrerSite("autre");
  ASSERT_TRUE(Montre(*autre, "BEGIN:VCALENDAR"));
  flot.Annuler();
  Renommer("DERNIER");
  for (const Site* site : {stable.get(), autre.get()}) {
    EXPECT_TRUE(Montre(*site, "DERNIER"));
    EXPECT_THAT(site->programme.Sortie(), testing::Not(HasSubstr("non appliquée")));
  }
}

TEST_F(SiteRelie, AWrongPasswordIsToldAndTheInstallerNeedsAnAccount) {
  const auto site = DemarrerSite("site", "3 SPRFAUX");
  EXPECT_TRUE(Scruter([&] { return site->programme.Sortie().find("mot de passe incorrect") != std::string::npos; }));

  Processus installation({{PROGRAMME, "-ST", "49300", "--", "--installer"}, dossier / "installation"});
  EXPECT_EQ(installation.Arreter(0), 1);
  EXPECT_THAT(installation.Sortie(), HasSubstr("a besoin d'un compte"));
}

}  // namespace
