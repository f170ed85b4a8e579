/*
 * Checks how TGestionnaireFichier closes and saves the current base. One object plays both the
 * base and the dialogue and writes to a single journal, so calls and messages can be compared in
 * the order they came.
 */
#include "application/client/gestionnaire_fichier.h"

#include <gtest/gtest.h>

#include "fondation/resultats/resultat.h"

namespace {

struct BaseDeTest : IBaseCourante, IDialogue {
  bool EstChargee() const override { return chargee; }
  // Only switching the check off leaves a mark; switching it on again adds nothing.
  void SetVerificationActive(bool active) override { journal += active ? "" : "sans vérification, "; }
  void FermerBase() override { journal += "fermer, "; }
  void Liberer() override { journal += "libérer"; }
  void Sauver() override { sauver(); }
  void InitSessionDeTravail() override { journal += "session"; }

  void Afficher(std::string_view, std::string_view message) override { journal += message; }
  bool Confirmer(std::string_view, std::string_view) override { return false; }
  void FairePatienter(std::string_view, std::string_view, const std::function<void()>&) override {}
  void Informer(std::string_view, std::string_view) override {}

  bool chargee = false;
  std::function<void()> sauver;
  std::string journal;
};

TEST(GestionnaireFichier, ClosesWhatIsLoadedAndReleasesItAlways) {
  BaseDeTest base;
  TMulticastEventsManager evenements;
  // The flag is ignored, so every notification gives the same "vide"; two are expected, one on
  // each side of the closing.
  const auto abonnement = evenements.Event<TNotifFichierKrTCharge>().Add([&](bool) { base.journal += "vide, "; });
  TGestionnaireFichier gestionnaire(base, evenements, base);
  gestionnaire.FermerBaseDansInterface();
  // Nothing is loaded, so nothing is announced or closed, but the base is released. The exchange
  // also empties the journal for the second half.
  EXPECT_EQ(std::exchange(base.journal, ""), "libérer");
  base.chargee = true;
  gestionnaire.FermerBaseDansInterface();
  EXPECT_EQ(base.journal, "sans vérification, vide, fermer, vide, libérer");
}

TEST(GestionnaireFichier, AFailedSaveSaysWhy) {
  struct EExceptionEcritureFichier : EExceptionNet {
    using EExceptionNet::EExceptionNet;
    // The name tells this exception from its base class, whose own text is shown as it is.
    std::string_view NomClasse() const override { return "EExceptionEcritureFichier"; }
  };
  const auto erreur = std::make_shared<TErreur>("abc");
  const struct {
    std::function<void()> sauver;
    const char* affiche;
  } cas[] = {{[] {}, "session"},
             {[&] { throw EExceptionNet(erreur); }, "abc"},
             {[&] { throw EExceptionNet(nullptr); }, ""},
             {[&] { throw EExceptionEcritureFichier(erreur); }, "Ecriture du fichier en erreur"},
             {[] { throw std::runtime_error("panne"); }, "panne"}};
  for (const auto& [sauver, affiche] : cas) {
    BaseDeTest base;
    base.sauver = sauver;
    TMulticastEventsManager evenements;
    // The binding refers to the array element itself, so comparing addresses singles out the first
    // case, the only one that must return true.
    EXPECT_EQ(TGestionnaireFichier(base, evenements, base).EnregistrerLaBaseCourante(), &affiche == &cas[0].affiche);
    EXPECT_EQ(base.journal, affiche);
  }
}

}  // namespace
