/*
 * Runs the client and server base on real files in a temporary folder. The tests cover the
 * question put to the user when files are missing, the reset of the verification state, and the
 * documents folder that is copied when the base is saved under another name. That folder bears the
 * name of the base without its extension. Settings are stubbed out, so they are neither read nor
 * written here.
 */
#include "moteur/netbase/net_base_client_serveur.h"

#include <gmock/gmock.h>

#include "application/dialogue.h"
#include "moteur/netbase/exceptions_net.h"
#include "tests/application/dossier.h"
#include "tests/moteur/base.h"

namespace {

struct BaseDuProduit : testing::Test {
  struct NetBaseSansParametres : TNetBaseClientServeurCX {
    using TNetBaseClientServeurCX::TNetBaseClientServeurCX;
    bool PeutConvertir() const override { return true; }
    IResultat LireAnciensParametres(Lecteur&, const TypeEnteteParametres&) override { return nullptr; }
    void EcrireParametres(IFormatter&) override {}
  };
  // Stands in for the user: it keeps the question for the test and gives the answer set
  // beforehand, which is no by default.
  struct : TDialogueSansFenetre {
    bool Confirmer(std::string_view, std::string_view posee) override {
      question = posee;
      return reponse;
    }
    std::string question;
    bool reponse = false;
  } dialogue;
  const DossierDeTest dossier;
  TBaseXiEssai xi;
  // Must stay after xi and dialogue, since it is built on the first and receives the address of
  // the second.
  NetBaseSansParametres net{xi,
                            {.VersionEcriture = GetInformationApplicationCX().Version,
                             .Formats = &ListeNetFormatterClassCX(),
                             .Dialogue = &dialogue}};
};

TEST_F(BaseDuProduit, TheUserDecidesOfABaseThatLacksFiles) {
  RemplacerFichier(dossier / "Vieille.cmx", "\5" + Octets(23, '\0'));
  EXPECT_THROW(net.LireBaseDepuisFichiers(dossier / "Vieille.cmx"), EExceptionAbandonLecture);
  EXPECT_THAT(dialogue.question, testing::HasSubstr("Il manque 3 "));
  dialogue.reponse = true;
  net.LireBaseDepuisFichiers(dossier / "Vieille.cmx");
  EXPECT_TRUE(net.EstChargee());
}

TEST_F(BaseDuProduit, ANewBaseWasNeverVerified) {
  // Fills the state with a visible value, so that a creation which forgot to reset it would be
  // noticed.
  net.EtatVerifications.fill('x');
  net.CreerBaseMemoire(nullptr, true);
  EXPECT_EQ(net.EtatVerifications, TypeEtatVerifications());
}

TEST_F(BaseDuProduit, ItsDocumentsFollowItToAnotherName) {
  net.CreerBaseAvecFichiers(dossier / "Lycee.cmx");
  std::filesystem::create_directories(dossier / "Lycee/Cours");
  RemplacerFichier(dossier / "Lycee/Cours/plan.pdf", "plan");
  net.EnregistrerSous(dossier / "Copie.cmx");
  EXPECT_EQ(LireFichier(dossier / "Copie/Cours/plan.pdf"), "plan");
}

TEST_F(BaseDuProduit, ItMayMoveAmongItsOwnDocuments) {
  // The target lies inside the folder being copied, as in "Lycee Cours/Cours/Copie". Trying both
  // subfolders puts the target once in each, so the result does not depend on which one is visited
  // first.
  for (const std::string nom : {"Cours", "Lettres"}) {
    const auto documents = dossier / ("Lycee " + nom);
    net.CreerBaseAvecFichiers(documents.string() + ".cmx");
    for (const char* sous : {"Cours", "Lettres"}) {
      std::filesystem::create_directories(documents / sous);
      RemplacerFichier(documents / sous / "plan.pdf", "plan");
    }
    net.EnregistrerSous(documents / nom / "Copie.cmx");
    EXPECT_EQ(LireFichier(documents / nom / "Copie/Cours/plan.pdf"), "plan");
  }
}

}  // namespace
