// Links that break and programs that are killed.
#include <sys/epoll.h>

#include <random>

#include "services/interfaces/planning/site.h"
#include "tests/serveur/deux_bouts.h"
#include "tests/serveur/processus.h"

using namespace std::chrono_literals;

namespace {

// Stands between a client and its server, and cuts the link once so many frames have passed, whichever way.
class Coupeur {
 public:
  Coupeur(Boucle& boucle, std::uint16_t portServeur)
      : FBoucle(boucle), FSurveillance(boucle.Surveiller(FEcoute.Numero(), EPOLLIN, [=, this](std::uint32_t) {
          Couper();
          FCotes[0].prise = AccepterTcp(FEcoute).value().prise;
          FCotes[1].prise = ConnecterTcp(TIPAddress::Loopback(), portServeur);
          for (const int i : {0, 1}) {
            FCotes[i].surveillance = FBoucle.Surveiller(FCotes[i].prise.Numero(), EPOLLIN,
                                                        [=, this](std::uint32_t) { Passer(FCotes[i], FCotes[1 - i]); });
          }
        })) {}

  std::uint16_t Port() const { return PortLocal(FEcoute); }
  void Couper() {
    for (Cote& cote : FCotes) cote = {};
  }
  int Restantes = -1;

 private:
  struct Cote {
    Boucle::Abonnement surveillance;
    Descripteur prise;
    Octets recus;
  };

  void Passer(Cote& de, Cote& vers) {
    char tampon[1 << 16];
    const std::ptrdiff_t lus = Recevoir(de.prise, tampon, sizeof(tampon));
    if (lus == kPriseFermee) return Couper();
    de.recus.append(tampon, static_cast<std::size_t>(lus));
    while (de.recus.size() >= 6) {
      const std::size_t taille = 6 + ChargeDe<Cardinal>(de.recus.substr(2, 4));
      if (de.recus.size() < taille) return;
      ASSERT_EQ(Envoyer(vers.prise, de.recus.substr(0, taille)), static_cast<std::ptrdiff_t>(taille));
      de.recus.erase(0, taille);
      if (--Restantes == 0) return Couper();
    }
  }

  Boucle& FBoucle;
  Descripteur FEcoute = EcouterTcp(TIPAddress::Loopback(), 0, 5);
  Boucle::Abonnement FSurveillance;
  std::array<Cote, 2> FCotes;
};

struct Pannes : DeuxBouts {
  bool AttendreAJour() {
    return Attendre([&] { return client.Net.EstAJour(); });
  }
};

TEST_F(Pannes, LentCutAfterEachFrameTheClientPublishesAgain) {
  Coupeur coupeur(boucle, port);
  client.Liens.TaillePaquetsFlux = 1500;
  const auto publiee = client.Net.SurPublication.Add([&] { EXPECT_TRUE(client.NetBase.EstChargee()); });
  client.Connecter(coupeur.Port());
  ASSERT_TRUE(AttendreAJour());
  Rattraper(client);
  const int trames = -1 - coupeur.Restantes - 2;
  EXPECT_GT(trames, 35);
  for (int coupure = 1; coupure <= trames; ++coupure) {
    Changer([&] { serveur->Base.ParametresSite.Modifier([&](auto& site) { site.Pauses[0].Position = coupure % 8; }); });
    coupeur.Couper();
    coupeur.Restantes = coupure;
    ASSERT_TRUE(Attendre([&] { return coupeur.Restantes < 0 && client.Net.EstAJour(); })) << coupure;
    ASSERT_TRUE(CopieEgale()) << coupure;
  }
}

TEST_F(Pannes, LentAKilledServerHasAllThatItAcknowledged) {
  serveur.reset();
  const unsigned graine = std::random_device()();
  SCOPED_TRACE(graine);
  std::mt19937 hasard(graine);
  std::optional<Processus> programme;
  const auto demarrer = [&] {
    programme.emplace(Processus::Depart{{SERVEUR, fichier, "--port", std::to_string(port)}, dossier / "serveur"});
    return AttendreAJour();
  };
  client.Connecter(port);
  std::vector<std::string> crees;
  int rang = 0, couleur = 0;
  // A new site brings its journeys: many commands that stand or fall together.
  const auto changer = [&] {
    IServiceSite& sites = Acceder<IServiceSite>(client.Base);
    Cardinal numero = 0;
    if (rang++ % 8 == 0) {
      if (!sites.Creer(std::to_string(rang), 0, numero)) crees.push_back(std::to_string(rang));
    } else if (!crees.empty() && !sites.ModifierCouleur(client.Base.Site.NumeroArticleDeNom(crees[0]), rang)) {
      couleur = rang;
    }
  };
  for (int tour = 0; tour < 12; ++tour) {
    ASSERT_TRUE(demarrer()) << programme->Sortie();
    const TXiSite& copies = client.Base.Site;
    for (const std::string& nom : crees) ASSERT_NE(copies.NumeroArticleDeNom(nom), 0u) << nom;
    if (couleur > 0) ASSERT_GE(static_cast<int>(copies.GetColCouleur(copies.NumeroArticleDeNom(crees[0]))), couleur);
    const std::size_t sites = copies.NombreArticles();
    ASSERT_EQ(client.Base.TrajetSite.NombreArticles(), sites * (sites - 1));
    const std::jthread tueur([pid = programme->Pid(), delai = std::chrono::microseconds(hasard() % 60'000)] {
      std::this_thread::sleep_for(delai);
      kill(pid, SIGKILL);
    });
    try {
      while (client.Net.EstAJour()) changer();
    } catch (const EResultat& erreur) {  // the call that was on its way
      ASSERT_FALSE(client.Net.EstAJour()) << erreur.what();
    }
  }
  ASSERT_TRUE(demarrer());
  changer();
  const Octets copie = Image(client.NetBase);
  EXPECT_EQ(programme->Arreter(SIGTERM), 0);
  EXPECT_TRUE(Image(serveur.emplace(boucle, journal, fichier).NetBase) == copie);
}

TEST_F(Pannes, TheProgramSaysWhyItDoesNotStart) {
  const auto essayer = [&](std::vector<std::string> commande) {
    commande.insert(commande.begin(), SERVEUR);
    Processus programme({commande, dossier / "serveur"});
    EXPECT_GT(programme.Arreter(0), 0);
    return programme.Sortie();
  };
  const std::string autre = dossier / "Autre.cmx";
  EXPECT_THAT(essayer({autre}), testing::HasSubstr("n'existe pas"));
  EXPECT_THAT(essayer({fichier}), testing::HasSubstr("en cours d'utilisation"));
  std::filesystem::copy(fichier, autre);
  EXPECT_THAT(essayer({autre, "--port", std::to_string(port)}), testing::HasSubstr("déjà utilisé"));
  EXPECT_THAT(essayer({autre, "--compte", "web"}), testing::HasSubstr("Aucun mot de passe"));
  RemplacerFichier(autre, "bonjour");
  EXPECT_THAT(essayer({autre}), testing::HasSubstr("ne peut pas être ouverte"));
  EXPECT_EQ(LireFichier(autre), "bonjour");
}

}  // namespace
