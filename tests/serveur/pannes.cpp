// Links that break and programs that are killed.
#include <random>

#include "application/information_application.h"
#include "moteur/fichiers/fichiers_base.h"
#include "services/interfaces/planning/site.h"
#include "tests/serveur/coupeur.h"
#include "tests/serveur/deux_bouts.h"
#include "tests/serveur/disque_plein.h"
#include "tests/serveur/processus.h"

using namespace std::chrono_literals;

namespace {

struct Pannes : DeuxBouts {
  void CreerPays(const std::string& nom, int nombre) {  // in one transaction
    const auto transaction = serveur->Base.CreerTransaction(false);
    for (int i = 0; i < nombre; ++i) {
      serveur->Base.Pays.Creer([&](TypePays& pays) { pays.Nom = pays.Nationalite = fmt::format("{} {}", nom, i); });
    }
    transaction->Commit();
  }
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

TEST_F(Pannes, AFullDiskStopsTheServerAndLeavesNoPartOfATransaction) {
  for (const rlim_t place : {1, 6, 9, 1000}) {
    bool arret = false;
    serveur->Lien.SurArretNecessaire = [&](const std::exception&) { arret = true; };
    serveur->Lien.Traiter([&] { CreerPays("Gardé " + std::to_string(place), 2); });
    const Octets acquise = Image(serveur->NetBase);
    {
      const DisquePlein plein(std::filesystem::file_size(fichier) + place);
      EXPECT_ANY_THROW(serveur->Lien.Traiter([&] { CreerPays("Perdu", 100); }));
    }
    EXPECT_TRUE(arret);
    EXPECT_THAT(std::exchange(journal.Texte, ""), testing::HasSubstr("dépasse la taille permise"));
    DemarrerServeur();
    EXPECT_TRUE(Image(serveur->NetBase) == acquise) << place;
  }
}

TEST_F(Pannes, NewAccountsInThePlaceOfThoseThatAreMissingAreNoOrdinaryStart) {
  EXPECT_THAT(std::exchange(journal.Texte, ""), testing::HasSubstr("pas de mot de passe"));
  DemarrerServeur();
  EXPECT_EQ(journal.Texte, "");
}

TEST_F(Pannes, AFullDiskKeepsNoSoundBaseFromBeingServed) {
  serveur->Lien.Traiter([&] { CreerPays("Gardé", 2); });
  Octets acquise = Image(serveur->NetBase);
  serveur.reset();
  {
    const DisquePlein plein(100);
    DemarrerServeur();
    EXPECT_THAT(journal.Texte, testing::HasSubstr("servie telle quelle"));
    EXPECT_TRUE(Image(serveur->NetBase) == acquise);
  }
  serveur->Lien.Traiter([&] { CreerPays("Suivant", 2); });
  acquise = Image(serveur->NetBase);
  DemarrerServeur();
  EXPECT_TRUE(Image(serveur->NetBase) == acquise);

  // The pages take the new name of the school with each start until it is written.
  serveur->Lien.Traiter([&] {
    TXiEtablissement& ecoles = serveur->Base.Etablissement;
    ecoles.Modifier(ecoles.FNumeroEtablissementPrincipal, [](TypeEtablissement& ecole) { ecole.Nom = "Curie"; });
  });
  serveur.reset();
  {
    const DisquePlein plein(100);
    EXPECT_NO_THROW(DemarrerServeur());
  }

  // What the reading drops or adds must be written before anything refers to it.
  serveur.reset();
  const Octets abimee = LireFichier(fichier) + Octets("\0\0\0\0CMD?", 8);
  RemplacerFichier(fichier, abimee);
  const DisquePlein plein(100);
  EXPECT_ANY_THROW(DemarrerServeur());
  EXPECT_TRUE(LireFichier(fichier) == abimee);
}

TEST_F(Pannes, TheLastWordOfTheProgramIsWhyItCannotWrite) {
  serveur.reset();
  client.Connecter(port);
  const std::pair<const char*, std::function<void(pid_t)>> causes[] = {
      {"Le fichier dépasse la taille permise",
       [&](pid_t programme) {
         const rlim_t taille = std::filesystem::file_size(fichier) + 1;
         const rlimit pleine{taille, taille};
         prlimit(programme, RLIMIT_FSIZE, &pleine, nullptr);
       }},
      {"Un autre fichier a pris sa place", [&](pid_t) { RemplacerFichier(fichier, LireFichier(fichier)); }}};
  for (const auto& [raison, empecher] : causes) {
    const auto gestion = std::signal(SIGXFSZ, SIG_IGN);
    Processus programme({{SERVEUR, fichier, "--port", std::to_string(port)}, dossier / "serveur"});
    std::signal(SIGXFSZ, gestion);
    ASSERT_TRUE(AttendreAJour()) << programme.Sortie();
    empecher(programme.Pid());
    Cardinal numero = 0;
    EXPECT_ANY_THROW(if (const IResultat e = Acceder<IServiceSite>(client.Base).Creer("Perdu", 0, numero))
                         DeclencherException(e));
    EXPECT_EQ(programme.Arreter(0), 1);
    EXPECT_THAT(programme.Sortie(), testing::EndsWith(std::string(raison) + '\n'));
  }
}

TEST_F(Pannes, NoTurnOfAClientSeesPartOfATransaction) {
  Relier();
  const Cardinal avant = client.Base.Pays.NombreArticles();
  serveur->Lien.Traiter([&] { CreerPays("Pays", 1200); });
  ASSERT_TRUE(Attendre([&] { return client.Base.Pays.NombreArticles() > avant; }));
  EXPECT_EQ(client.Base.Pays.NombreArticles(), avant + 1200);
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
  Processus sansMotDePasse({{SERVEUR, autre, "--compte", "web"}, dossier / "serveur", "\n"});
  EXPECT_EQ(sansMotDePasse.Arreter(0), 0);
  EXPECT_THAT(sansMotDePasse.Sortie(), testing::HasSubstr("mot de passe est vide"));
  RemplacerFichier(autre, "bonjour");
  EXPECT_THAT(essayer({autre}), testing::HasSubstr("ne peut pas être ouverte"));
  EXPECT_EQ(LireFichier(autre), "bonjour");
  const std::string original = AvecSuffixeDeVersion(autre, GetInformationApplicationCX().Version);
  std::filesystem::copy(fichier, original);
  EXPECT_THAT(essayer({autre}), testing::HasSubstr(original));
}

}  // namespace
