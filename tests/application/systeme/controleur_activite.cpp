/*
 * Checks which signals push back the deadline of an inactivity notice, then lets a short delay run
 * out in a real event loop and counts the notices.
 */
#include "application/systeme/controleur_activite.h"

#include <gtest/gtest.h>

using namespace std::chrono_literals;

namespace {

TEST(ControleurActivite, OnlyRealActivityPutsTheNoticeOff) {
  Boucle boucle;
  int notifications = 0;
  TControleurActiviteUtilisateur controleur(
      boucle, [&] { ++notifications; }, 1h);
  // Tells whether agir moved the deadline. The 2 ms spin makes the clock advance first, so a
  // renewed deadline is bound to be later.
  const auto relance = [&](const auto& agir) {
    const TDateTime avant = controleur.GetEcheance();
    const auto depart = Boucle::Horloge::now();
    while (Boucle::Horloge::now() - depart < 2ms) {
    }
    agir();
    return controleur.GetEcheance() > avant;
  };
  EXPECT_FALSE(relance([&] { controleur.SignalerAction(); }));  // not started
  controleur.Demarrer();
  EXPECT_TRUE(relance([&] { controleur.SignalerAction(); }));
  EXPECT_TRUE(relance([&] { controleur.SignalerSouris(1, 2, true); }));
  // The mouse has not moved since the last signal; the next line moves it but passes false.
  EXPECT_FALSE(relance([&] { controleur.SignalerSouris(1, 2, true); }));
  EXPECT_FALSE(relance([&] { controleur.SignalerSouris(3, 4, false); }));
  EXPECT_FALSE(relance([&] { controleur.Demarrer(); }));

  controleur.SetDelaiInactivite(1ms);
  controleur.Demarrer();
  const auto fin = boucle.Minuterie(5ms, false, [&] { boucle.Terminer(); });
  boucle.Executer();
  // The loop lasts 5 ms against a delay of 1 ms, yet the notice comes once, because it stops the
  // controller.
  EXPECT_EQ(notifications, 1);
  EXPECT_FALSE(controleur.EstActif());

  controleur.Demarrer();
  // A delay of zero turns the notice off: Demarrer then leaves the controller inactive.
  controleur.SetDelaiInactivite(0ms);
  controleur.Demarrer();
  EXPECT_FALSE(controleur.EstActif());
}

}  // namespace
