// Who gets a place when none is free.
#include "tests/web/client.h"

namespace {

using enum TypeGenreRessource;

class PoolPlein : public SessionsDuSite {
 protected:
  PoolPlein() {
    Ressource(Professeur, 4711, "Martin", "secret");
    Ressource(Professeur, 4802, "Marty", "le sien");
  }
  // Without a session when he is refused.
  NavigateurDeTest VenirDe(Cardinal machine, TypeHttpEspace espace = HttpEspace_Etudiants) {
    adresse = TIPAddress(machine);
    return Client(espace);
  }
  NavigateurDeTest SeConnecterDe(Cardinal machine, const std::string& ident, const std::string& motDePasse) {
    NavigateurDeTest client = VenirDe(machine, HttpEspace_Enseignants);
    EXPECT_TRUE(client.SeConnecter("<RessourceInternet G=\"0\" N=\"" + ident + "\"/>", motDePasse));
    return client;
  }
  // By visitors with an address each.
  void PrendreLesPlacesLibres() {
    const std::string parametre = CoderFlux("<P/>", "", TypeCodageFlux::ClientLeger);
    for (Cardinal machine = 1'000'000; site->Sessions.RenvoyerNumeroDerniereSessionConsultePourLog() != 1; ++machine) {
      site->Sessions.Execute(
          0, {.Nom = "Autre", .Parametre = parametre, .Adresse = TIPAddress(machine), .Date = maintenant});
    }
  }
  bool Continue(NavigateurDeTest& client, Cardinal machine) {
    adresse = TIPAddress(machine);
    return client.Appeler("Inconnue", "").find("<InconnueReponse>") != std::string::npos;
  }
};

TEST_F(PoolPlein, AFullPoolGivesUpWhoHasGone) {
  NavigateurDeTest connecte = SeConnecterDe(1, "4711", "secret");
  PrendreLesPlacesLibres();
  maintenant += std::chrono::seconds(60);
  EXPECT_EQ(VenirDe(3).session, 0u);
  maintenant += std::chrono::seconds(1);
  EXPECT_NE(VenirDe(3).session, 0u);
  EXPECT_TRUE(Continue(connecte, 1));
}

TEST_F(PoolPlein, AnAddressKeepsNobodyOutButItself) {
  NavigateurDeTest connecte = SeConnecterDe(1, "4711", "secret"), premier = VenirDe(1);
  maintenant += std::chrono::seconds(1);
  NavigateurDeTest deuxieme = VenirDe(1);
  PrendreLesPlacesLibres();
  NavigateurDeTest troisieme = VenirDe(1);
  EXPECT_EQ(troisieme.session, premier.session);
  EXPECT_TRUE(Continue(deuxieme, 1));

  EXPECT_NE(VenirDe(2).session, 0u);  // one of the two
  EXPECT_EQ(VenirDe(3).session, 0u);
  EXPECT_NE(VenirDe(1).session, 0u);
  maintenant -= std::chrono::seconds(1);
  EXPECT_NE(VenirDe(1).session, 0u);  // though his call has been on its way since before theirs
  EXPECT_TRUE(Continue(connecte, 1));
}

TEST_F(PoolPlein, WhoHasSignedInKeepsTwentyPlaces) {
  NavigateurDeTest collegue = SeConnecterDe(1, "4802", "le sien"), premiere = SeConnecterDe(1, "4711", "secret");
  maintenant += std::chrono::seconds(1);
  for (int i = 0; i < 20; ++i) SeConnecterDe(1, "4711", "secret");
  PrendreLesPlacesLibres();
  EXPECT_EQ(VenirDe(2).session, premiere.session);
  maintenant += std::chrono::seconds(59);
  EXPECT_EQ(VenirDe(3).session, 0u);
  EXPECT_TRUE(Continue(collegue, 1));
}

TEST_F(PoolPlein, AnUnreadableFirstCallKeepsNoPlace) {
  for (int i = 0; i < 10'000; ++i)
    site->Sessions.Execute(0, {.Nom = "", .Parametre = "", .Adresse = adresse, .Date = maintenant});
  EXPECT_NE(VenirDe(1).session, 0u);
}

}  // namespace
