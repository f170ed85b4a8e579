// Who gives way where room or time is short.
#include <sys/resource.h>

#include <random>
#include <system_error>
#include <thread>

#include "tests/http/serveur_essai.h"

using testing::EndsWith;
using namespace std::chrono_literals;

namespace {

// The proxy of these visitors stands on this machine.
std::string RequeteDe(std::string_view visiteur, std::string_view requete) {
  return std::string(requete) + " HTTP/1.1\r\nX-Forwarded-For: " + std::string(visiteur) + "\r\n";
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
  while (serveur.NombreConnexions() >= etrangers.size()) boucle.Tourner(false);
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
  ASSERT_NE(rencontree.code(), std::errc::too_many_files_open);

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

TEST(CompteVisiteur, OneTurnAddsUpAndIsForgottenLater) {
  TCompteVisiteur ecole;
  const TCompteVisiteur::Instant tour{100s};
  for (int requete = 0; requete < 4; ++requete) ecole.AjouterDuree(tour, 1ms, 1ms);
  EXPECT_EQ(ecole.Duree(tour), 4ms);
  EXPECT_EQ(ecole.Duree(tour + 1ms), 0ms);
  EXPECT_LT(ecole.CoutDUneRequete(tour), 1100us);
  EXPECT_LT(ecole.Cout(tour + 1s), 2100us);
}

TEST(CompteVisiteur, DearRequestsShowAmongTinyOnesAndEverybodyMayHaveAFew) {
  const auto coutDUneRequete = [](std::initializer_list<std::pair<int, std::chrono::microseconds>> requetes,
                                  std::chrono::seconds plusTard = 0s) {
    TCompteVisiteur visiteur;
    for (const auto& [nombre, duree] : requetes)
      for (int i = 0; i < nombre; ++i) visiteur.AjouterDuree({}, duree, duree);
    return visiteur.CoutDUneRequete(TCompteVisiteur::Instant(plusTard));
  };
  const auto agendas = coutDUneRequete({{10, 850us}}), agendasCaches = coutDUneRequete({{10, 850us}, {50, 50us}});
  EXPECT_LT(2 * coutDUneRequete({{300, 120us}, {1, 7ms}}), agendasCaches);  // a school, and one whose page takes long
  EXPECT_LT(2 * coutDUneRequete({{1, 300us}, {1, 200us}}), agendasCaches);  // somebody opens the site
  EXPECT_LT(coutDUneRequete({{1, 7ms}}, 1s), agendasCaches);                // somebody whose last page took long
  EXPECT_LT(coutDUneRequete({{300, 120us}, {100, 850us}}), agendas);  // somebody at the school wants calendars, too
  EXPECT_EQ(coutDUneRequete({{10, 850us}}, std::chrono::hours(24 * 365)), 0s);
}

// Neither one with an address of his own nor a school that shares one, and whose short requests are many.
TEST_F(ServeurHttp, NobodyWaitsUntilManyOthersHaveHadTheirSlowRequests) {
  int lents = 0, avantLeDernierCourt = 0;
  Lier(GRH_Get, "lent", [&](auto&, auto&) {
    ++lents;
    std::this_thread::sleep_for(10ms);
  });
  Lier(GRH_Get, "court", [&](auto&, auto&) { avantLeDernierCourt = lents; });
  for (int i = 0; i < 200; ++i) Demander(RequeteDe("10.0.1.2", "GET /court") + "\r\n");

  std::vector<Client> clients(20);
  for (Client& client : clients) {
    client = Connecter();
    const std::string adresse = "10.0.0." + std::to_string(&client - clients.data());
    for (int i = 0; i < 10; ++i) Envoyer(client.prise, RequeteDe(adresse, "GET /lent") + "\r\n");
  }
  while (lents < 40) boucle.Tourner(false);
  for (const char* adresse : {"10.0.1.1", "10.0.1.2"}) {
    const int avant = lents;
    Demander(RequeteDe(adresse, "GET /court") + "\r\n");
    EXPECT_LT(avantLeDernierCourt - avant, 10) << adresse;
  }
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

}  // namespace
