/*
 * Checks that the client's network settings survive a trip through the registry, and which branch
 * is read when machine and user both hold them. The registry lives in two files of a temporary
 * folder, so each test starts with an empty one.
 */
#include "application/client/parametres_reseau_client.h"

#include <gtest/gtest.h>

#include "tests/application/dossier.h"

using enum TypeModeConnexion;

namespace {

class ParametresReseauClient : public testing::Test {
 protected:
  TParametresReseauClientCx Lire() {
    TParametresReseauClientCx parametres;
    parametres.Lire(application);
    return parametres;
  }
  // Writes the key directly, without the settings' own Ecrire, so that a test can choose the date
  // and the branch.
  void Sauver(Branche branche, std::string date, Integer mode) {
    registre.EcrireClef(branche, R"(Software\Orsolen\CORMALEX\8.0\Connexion)",
                        {{"Derniere Sauvegarde", date}, {"Mode Connexion Serveur", mode}});
  }

  DossierDeTest dossier;
  TRegistre registre{{dossier / "machine.reg", dossier / "utilisateur.reg"}};
  TRegistreApplication application{registre, "CORMALEX", 8, 0};
};

TEST_F(ParametresReseauClient, ComeBackFromTheRegistry) {
  TParametresReseauClientCx parametres;
  // With nothing saved, reading gives the default values.
  EXPECT_EQ(Lire(), parametres);
  parametres.VerrouillageAutomatique = false;
  parametres.ParametresConnexionAuServeur.AdresseIpServeur = "hote";
  // The second pass also shows that a new save replaces the one before.
  for (const auto mode : {MC_Serveur, MC_Controleur}) {
    parametres.ModeConnexion = mode;
    parametres.ParametresConnexionAuControleur.RechercheUdpActivee = false;
    parametres.Ecrire(application);
    EXPECT_EQ(Lire(), parametres);
  }
}

TEST_F(ParametresReseauClient, TheBranchSavedLastWins) {
  Sauver(Branche::Machine, "05/09/2011 08:30:00", 2);
  // One second later than the machine's branch, so its 0 is read, which is MC_Controleur; at
  // 08:29:59 it is older, and the machine's 2, MC_Serveur, comes back.
  Sauver(Branche::Utilisateur, "05/09/2011 08:30:01", 0);
  EXPECT_EQ(Lire().ModeConnexion, MC_Controleur);
  Sauver(Branche::Utilisateur, "05/09/2011 08:29:59", 0);
  EXPECT_EQ(Lire().ModeConnexion, MC_Serveur);
  // Text that is not a date cannot win against a branch with a valid one.
  Sauver(Branche::Utilisateur, "demain", 0);
  EXPECT_EQ(Lire().ModeConnexion, MC_Serveur);
}

}  // namespace
