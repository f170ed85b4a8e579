// From "not connected" to "published", and back again by itself.
#include "plateforme/reseau/prises.h"
#include "services/interfaces/planning/site.h"
#include "tests/serveur/deux_bouts.h"

using testing::HasSubstr;
using namespace std::chrono_literals;

namespace {

struct Connexion : DeuxBouts {
  Cardinal CreerSite(const std::string& nom) {
    return serveur->Base.Site.Creer([&](TypeSite& site) { site.Nom = nom; });
  }
  bool Ecrit(std::string_view texte) {
    return Attendre([&] { return client.Journal.Texte.find(texte) != std::string::npos; });
  }
};

TEST_F(DeuxBoutsEcole, TheCopyIsTheSchoolAndServicesChangeBoth) {
  Relier();
  EXPECT_GT(client.Base.Cours.NombreArticles(), 100u);
  EXPECT_EQ(client.NetBase.NomBase().filename(), "Ecole.cmx");
  EXPECT_TRUE(client.Net.ModificationsAutorisees());

  Cardinal numero = 0;
  EXPECT_EQ(Acceder<IServiceSite>(client.Base).Creer("Annexe nord", 0xFF, numero), nullptr);
  EXPECT_EQ(client.Base.Site.GetNom(numero), "Annexe nord");  // the change has come before the answer
  Acceder<IServiceSite>(client.Base).ModifierPositionPause(3, 7);
  EXPECT_EQ(client.Base.ParametresSite->Pauses[2].Position, 7u);
  EXPECT_TRUE(CopieEgale());
  EXPECT_EQ(client.Journal.Texte, "La base Ecole.cmx est reçue. ()\n");
}

TEST_F(Connexion, TheBaseClosesWithTheServerAndComesBackWithIt) {
  int suspensions = 0;
  const auto abonne = client.Net.SurSuspension.Add([&] { ++suspensions; });
  Relier();
  Changer([&] { CreerSite("Avant"); });
  serveur->Lien.Arreter();
  serveur.reset();
  ASSERT_TRUE(Ecrit("Aucun serveur n'écoute sur ce port"));
  EXPECT_THAT(client.Journal.Texte, HasSubstr("Le serveur s'arrête"));
  EXPECT_EQ(client.Journal.Erreurs, 0);  // he said that he would
  EXPECT_FALSE(client.NetBase.EstChargee());
  EXPECT_EQ(suspensions, 1);

  DemarrerServeur();
  Changer([&] { CreerSite("Pendant"); });
  ASSERT_TRUE(Attendre([&] { return client.Net.EstAJour(); }));
  EXPECT_NE(client.Base.Site.NumeroArticleDeNom("Avant"), 0u);
  EXPECT_TRUE(CopieEgale());
}

TEST_F(Connexion, AServerThatDoesNotComeBackIsAnError) {
  client.Net.DureeRedemarrage = 50ms;
  Relier();
  serveur->Lien.Arreter();
  serveur.reset();
  EXPECT_TRUE(Attendre([&] { return client.Journal.Erreurs > 0; }));
}

TEST_F(Connexion, ClientsShareTheBaseThatTheyLoadUntilItChanges) {
  Relier();
  const auto image = serveur->Lien.ImageActuelle();
  std::list<ClientDeTest> autres;
  const auto relier = [&] {
    ClientDeTest& autre = autres.emplace_back(boucle, dossier / "autre");
    autre.Connecter(port);
    ASSERT_TRUE(Attendre([&] { return autre.Net.EstAJour(); }));
    EXPECT_EQ(Image(autre.NetBase), Image(serveur->NetBase));
  };
  relier();
  EXPECT_EQ(serveur->Lien.ImageActuelle(), image);
  Changer([&] { CreerSite("Nord"); });
  relier();
  EXPECT_NE(serveur->Lien.ImageActuelle(), image);
}

TEST_F(Connexion, WhatChangesWhileTheBaseTravelsIsAppliedOnce) {
  int crees = 0;
  const auto changer = [&] { serveur->Lien.Traiter([&] { CreerSite("Site " + std::to_string(++crees)); }); };
  client.Liens.TaillePaquetsFlux = 200;
  const auto abonne = client.Liens.Protocole.SurChangement.Add([&] {
    if (client.Liens.Protocole.Traces().back().OrdreID >> 16 == CM_ENVOYER_STREAM.OrdreID >> 16) changer();
  });
  Relier();
  Rattraper(client);
  EXPECT_GT(crees, 5);
  EXPECT_TRUE(CopieEgale());
  EXPECT_THAT(client.Journal.Texte, testing::Not(HasSubstr("non appliquée")));
}

TEST_F(Connexion, AChangeWaitsForTheEndOfATrial) {
  Relier();
  auto essai = client.Base.CreerTransaction(true);
  const std::size_t recus = client.Liens.Protocole.Traces().size();
  serveur->Lien.Traiter([&] { CreerSite("Nord"); });
  ASSERT_TRUE(Attendre([&] { return client.Liens.Protocole.Traces().size() > recus; }));
  EXPECT_EQ(client.Base.Site.NumeroArticleDeNom("Nord"), 0u);
  essai.reset();
  EXPECT_TRUE(Attendre([&] { return client.Base.Site.NumeroArticleDeNom("Nord") != 0; }));
}

TEST_F(Connexion, TwoClientsFollowOneServer) {
  ClientDeTest autre(boucle, dossier / "autre");
  autre.Connecter(port);
  Relier();
  ASSERT_TRUE(Attendre([&] { return autre.Net.EstAJour(); }));
  Cardinal numero = 0;
  Acceder<IServiceSite>(client.Base).Creer("Nord", 0, numero);
  Changer([&] {
    for (int i = 0; i < 1200; ++i) {
      serveur->Base.Pays.Creer([&](TypePays& pays) { pays.Nom = pays.Nationalite = std::to_string(i); });
    }
  });
  Rattraper(autre);
  EXPECT_TRUE(CopieEgale());
  EXPECT_EQ(Image(autre.NetBase), Image(serveur->NetBase));
}

TEST_F(Connexion, EachRefusedAccountHasItsLineOnce) {
  serveur->Comptes.DefinirAdministrateur("web", "Sécret");
  for (const auto& [login, motDePasse, ligne] :
       {std::array{"web", "autre", "refuse le compte \"WEB\" : mot de passe incorrect"},
        {"personne", "", "\"PERSONNE\" : il est inconnu"},
        {"", "", "il faut un compte autorisé"}}) {
    ClientDeTest refuse(boucle, dossier / "refuse");
    refuse.Connecter(port, login, motDePasse);
    ASSERT_TRUE(Attendre([&] { return refuse.Net.CompteRefuse(); }));
    EXPECT_THAT(refuse.Journal.Texte, HasSubstr(ligne));
    EXPECT_EQ(refuse.Net.Utilisateurs.GetBaseXiUTI().Utilisateur.NombreArticles(), 0u);
  }
  Relier("web", "sécret");
}

TEST_F(Connexion, AfterFiveFailuresTheWrongWaitAndTheRightPasswordIsLetIn) {
  serveur->Lien.AttenteRefus = 1h;
  for (int i = 0; i < 5; ++i) {
    ClientDeTest refuse(boucle, dossier / "refuse");  // gone before it tries again
    refuse.Connecter(port, "SPR", "faux");
    ASSERT_TRUE(Attendre([&] { return refuse.Net.CompteRefuse(); }));
  }
  ClientDeTest faux(boucle, dossier / "faux"), inconnu(boucle, dossier / "inconnu");
  faux.Connecter(port, "SPR", "faux");
  inconnu.Connecter(port, "personne", "faux");
  Relier();
  EXPECT_FALSE(faux.Net.CompteRefuse() || inconnu.Net.CompteRefuse());
}

TEST_F(Connexion, APortWhereNobodySpeaksIsGivenUp) {
  const Descripteur muet = EcouterTcp(TIPAddress::Loopback(), 0, 5);
  client.Net.Patience = 30ms;
  client.Connecter(PortLocal(muet));
  EXPECT_TRUE(Ecrit("Il ne répond pas"));
}

TEST_F(Connexion, OnlyWhoKnowsTheAccountShowsManyMessagesAndSendsLargeFrames) {
  const Descripteur ecoute = EcouterTcp(TIPAddress::Loopback(), 0, 5);
  client.Connecter(PortLocal(ecoute));
  std::optional<ClientTcp> appel;
  ASSERT_TRUE(Attendre([&] { return (appel = AccepterTcp(ecoute)).has_value(); }));
  testing::internal::CaptureStderr();
  for (int i = 0; i < 5; ++i) {
    Envoyer(appel->prise,
            ComposerEnveloppe(CM_ENVOYER_MESSAGE.OrdreID, {}, OctetsDe(TypeMessageStr()), "", EffortZlib::Aucun));
  }
  Envoyer(appel->prise, ComposerEnveloppe(CM_NUL.OrdreID, {}, Octets(2 << 20, '\0'), "", EffortZlib::Rapide));
  EXPECT_TRUE(Ecrit("Trame illisible ignorée"));
  EXPECT_EQ(std::ranges::count(testing::internal::GetCapturedStderr(), '\n'), 1);

  ClientDeTest autre(boucle, dossier / "autre");
  autre.Connecter(port);
  ASSERT_TRUE(Attendre([&] { return autre.Net.EstAJour(); }));
  serveur->Lien.Traiter([&] {
    for (int i = 0; i < 20'000; ++i) {
      serveur->Base.Pays.Creer([&](TypePays& pays) { pays.Nom = pays.Nationalite = std::to_string(i); });
    }
  });
  Rattraper(autre);
  EXPECT_EQ(Image(autre.NetBase), Image(serveur->NetBase));
}

TEST_F(Connexion, TheControllerIsSearchedAndNamesTheServer) {
  client.Parametres.NomProfil = "Ecole";
  client.Parametres.ParametresConnexionAuControleur.PortUdpServeur = std::to_string(port);
  Relier();
  Changer([&] { CreerSite("Nord"); });
  EXPECT_TRUE(CopieEgale());
  EXPECT_EQ(client.Net.ProfilEnCours()->Nom, "Ecole");
  const Hote& pourLeControleur = client.Net.ClientLicences.Interlocuteur.Programme;
  EXPECT_FALSE(pourLeControleur.Chercher<TNetBase>() || pourLeControleur.Chercher<ClientBaseUtilisateur>());

  client.Net.ClientLicences.SocketUdp.PeriodeRecherche = 5ms;
  serveur.reset();
  ASSERT_TRUE(Attendre([&] { return !client.NetBase.EstChargee(); }));
  DemarrerServeur();
  EXPECT_TRUE(Attendre([&] { return client.Net.EstAJour(); }));
}

TEST_F(Connexion, AnUnknownProfileIsToldWithThoseThatExist) {
  client.Parametres.NomProfil = "Lycée";
  client.Parametres.ParametresConnexionAuControleur = {.RechercheUdpActivee = false,
                                                       .PortTcpServeur = std::to_string(port)};
  client.Connecter(0);
  EXPECT_TRUE(Ecrit("Le profil \"Lycée\" n'existe pas. Indiquez avec -P l'un de ceux-ci : Ecole."));
}

}  // namespace
