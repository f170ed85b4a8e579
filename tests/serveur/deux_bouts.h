#pragma once

#include <gmock/gmock.h>

#include "domaine/tables.h"
#include "ecole.h"
#include "serveur/serveur_principal.h"
#include "services/resultats.h"
#include "tests/application/dossier.h"
#include "tests/serveur/client_de_test.h"
#include "tests/serveur/image.h"
#include "types/temps/dates.h"

// A main server on its file and a client of it, on one loop and over the loopback address. Another room's tests that
// use it link `serveur` and `demonstration`.
//
//   TEST_F(DeuxBoutsEcole, ...) {
//     Relier();
//     Acceder<IServiceSite>(client.Base).Creer(...);     // or Changer([&] { serveur->Base.Site.Creer(...); });
//     EXPECT_TRUE(CopieEgale());
class DeuxBouts : public testing::Test {
 public:
  enum class Contenu { Neuf, PetiteEcole };
  // On the loop of a program, when one is lent.
  explicit DeuxBouts(Contenu contenu = Contenu::Neuf, Boucle* pretee = nullptr) : boucle(pretee ? *pretee : propre) {
    DeclarerClassesServices();
    if (contenu == Contenu::PetiteEcole) {
      Ecole ecole({.PremiereDate = LundiDe(Maintenant()) - 70}, fichier);
      ecole.Ecrire();
      professeur = ecole.Compte;
    } else {
      TBaseXiCX neuve(0);
      TNetBaseCX(neuve, client.NetBase.Environnement()).CreerBaseAvecFichiers(fichier);
    }
    DemarrerServeur();
  }

  void DemarrerServeur() { port = serveur.emplace(boucle, journal, fichier).Ecouter({TIPAddress::Loopback(), port}); }
  // Until the client has published and follows the changes.
  void Relier(std::string_view login = "SPR", std::string_view motDePasse = "") {
    client.Connecter(port, login, motDePasse);
    ASSERT_TRUE(Attendre([this] { return client.Net.EstAJour(); })) << client.Journal.Texte << journal.Texte;
  }
  // Turns the loop; false when it has not come true within a minute.
  bool Attendre(const std::function<bool()>& vrai) {
    bool tard = false;
    const auto limite = boucle.Minuterie(std::chrono::seconds(60), false, [&] { tard = true; });
    boucle.AttendreQue([&] { return tard || vrai(); });
    return !tard;
  }
  // One processing of the main server. It has reached the client, when that is up to date.
  void Changer(const std::function<void()>& changement) {
    serveur->Lien.Traiter(changement);
    Rattraper(client);
  }
  // A round trip: what the server has sent before it has been handled.
  static void Rattraper(ClientDeTest& qui) { qui.Net.ClientDonnees.AdresserRequeteAuServeur(0, 0, ""); }

  bool CopieEgale() { return Image(client.NetBase) == Image(serveur->NetBase); }

  DossierDeTest dossier;
  const std::filesystem::path fichier = dossier / "Ecole.cmx";
  CompteEcole professeur;  // of the school
  Boucle propre;
  Boucle& boucle;
  JournalEnMemoire journal;  // the server's
  std::optional<ServeurPrincipal> serveur;
  std::uint16_t port = 0;
  ClientDeTest client{boucle, dossier / "client"};
};

struct DeuxBoutsEcole : DeuxBouts {
  DeuxBoutsEcole() : DeuxBouts(Contenu::PetiteEcole) {}
};
