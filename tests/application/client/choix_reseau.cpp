/*
 * Checks what the user is told about a typed port, and which named sets of network settings can be
 * added and made current.
 */
#include <gmock/gmock.h>

#include "application/client/multi_parametres_reseau.h"
#include "application/dialogue.h"

namespace {

TEST(ChoixReseau, ATypedPortIsWarnedOfOrRefused) {
  struct : TDialogueSansFenetre {
    void Afficher(std::string_view, std::string_view message) override { dit = message; }
    std::string dit;
  } dialogue;
  // A message does not mean a refusal: 8080 and the unknown service are accepted with a warning,
  // and only 70000, above 65535, is turned down.
  for (const auto& [texte, accepte, debut] : {std::tuple{"49300", true, "rien"},
                                              {"8080", true, "8080 est un numéro de port TCP réservé"},
                                              {"70000", false, "70000 n'est pas"},
                                              {"nulle-part", true, "Impossible de trouver le service nulle-part"}}) {
    // Still there after the call if the dialogue was not used, as expected for 49300.
    dialogue.dit = "rien";
    EXPECT_EQ(VerifierPort(texte, Protocole::Tcp, dialogue), accepte);
    EXPECT_THAT(dialogue.dit, testing::StartsWith(debut));
  }
}

TEST(ChoixReseau, OnlyAKnownSetBecomesTheCurrentOne) {
  TMultiParametresReseau jeux;
  EXPECT_FALSE(jeux.Verifier() || jeux.AjouterJeuParametres("", {}));
  EXPECT_TRUE(jeux.AjouterJeuParametres("registre", {.NomProfil = "A"}));
  // A name already taken is refused and the first set is kept, hence "A" at the end.
  EXPECT_FALSE(jeux.AjouterJeuParametres("registre", {.NomProfil = "B"}));
  jeux.SetNomJeuCourant("registre");
  // An unknown name changes nothing: "registre" stays current.
  jeux.SetNomJeuCourant("autre");
  EXPECT_EQ(jeux.GetCourants()->NomProfil, "A");
}

}  // namespace
