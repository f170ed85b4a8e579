/*
 * Checks the ground on which the controls stand: the program's loop running together with Qt's
 * behind modal windows, errors and activity reported by the desktop, drawing on a canvas, and
 * properties that pass from a widget to its descendants. Skin data, corner radius and the enabled
 * state are each tested through a plain QWidget placed between parent and child, so the passing on
 * can't rely on direct parenthood.
 */
#include <QPushButton>
#include <thread>

#include "application/systeme/controleur_activite.h"
#include "controles/socle/activation.h"
#include "controles/socle/canvas.h"
#include "controles/socle/frame.h"
#include "controles/socle/panel_arrondi.h"
#include "tests/controles/sur_le_bureau.h"

using namespace std::chrono_literals;

namespace {

using Socle = SurLeBureau;

TEST_F(Socle, TasksAndTimersOfBothLoopsWakeTheSleepBehindAModalWindow) {
  QWidget fenetre;
  std::string ordre;
  // Declared after the window and outside the callbacks: the thread is joined before the window is
  // destroyed, and a jthread local to the callback would block the loop until it had finished.
  std::jthread fil;
  Boucle::Abonnement minuterie;
  // Each step starts the next: a Qt timer, a timer of the program's loop, then a task posted from
  // another thread that closes the window. If one of them failed to wake the sleeping loop, the
  // modal call wouldn't return.
  QTimer::singleShot(5ms, [&] {
    ordre += 'q';
    minuterie = boucle.Minuterie(5ms, false, [&] {
      ordre += 'm';
      fil = std::jthread([&] {
        std::this_thread::sleep_for(5ms);
        boucle.Differer([&] { fenetre.close(); });
      });
    });
  });
  EXPECT_TRUE(bureau.AfficherModale(fenetre));
  EXPECT_EQ(ordre, "qm");
}

TEST_F(Socle, TheEndOfTheProgramClosesAModalWindow) {
  QWidget fenetre;
  Ensuite([&] { boucle.Terminer(); });
  // False tells the caller that the program is ending, as opposed to true for a window that was
  // closed.
  EXPECT_FALSE(bureau.AfficherModale(fenetre));
  EXPECT_FALSE(fenetre.isVisible());
}

TEST_F(Socle, WhatAHandlerThrowsIsToldAndInputCountsAsActivity) {
  QPushButton bouton;
  QObject::connect(&bouton, &QPushButton::clicked, [] { throw std::runtime_error("raté"); });
  std::string erreur;
  bureau.SurErreur = [&](const std::exception& e) { erreur = e.what(); };
  TControleurActiviteUtilisateur activite(boucle, [] {});
  activite.Demarrer();
  const TDateTime echeance = activite.GetEcheance();
  // Lets the clock advance, so that the new deadline is strictly later.
  std::this_thread::sleep_for(5ms);
  bureau.Activite = &activite;
  QTest::mouseClick(&bouton, Qt::LeftButton);
  // Both point at locals of this test and are cleared before these go.
  bureau.Activite = nullptr;
  bureau.SurErreur = {};
  EXPECT_EQ(erreur, "raté");
  EXPECT_GT(activite.GetEcheance(), echeance);
}

TEST_F(Socle, ColoursAreBlueFirstAndRectanglesExcludeTheirEnd) {
  QImage image(4, 4, QImage::Format_RGB32);
  image.fill(Qt::white);
  {
    TCanvas canvas(image);
    canvas.Brush.Color = 0x0080FF;
    canvas.FillRect({1, 1, 3, 2});
    canvas.MoveTo(3, 3);
    canvas.LineTo(1, 3);
  }
  // 0x0080FF is red 255, green 128, blue 0. The rectangle stops before x 3, and the line from (3,
  // 3) leaves its end point (1, 3) white.
  EXPECT_EQ(image.pixel(2, 1), 0xFFFF8000);
  EXPECT_EQ(image.pixel(3, 1), 0xFFFFFFFF);
  EXPECT_EQ(image.pixel(3, 3), 0xFF000000);
  EXPECT_EQ(image.pixel(1, 3), 0xFFFFFFFF);
  for (int taille = 6; taille < 14; ++taille) {
    const TFont police{.Size = taille, .Style = kGras};
    // A font must survive the trip to Qt and back with its size unchanged.
    EXPECT_EQ(DepuisQt(EnQt(police), clBlack), police);
  }
}

TEST_F(Socle, SkinDataReachThoseWhoHaveNone) {
  TQoSkinFrame forme(nullptr, rouge);
  auto* panneau = new TQoSkinFrame(new QWidget(&forme));
  auto* interieur = new TQoSkinFrame(panneau);
  int appels = 0;
  interieur->QoSkinInformations().OnInitialiseSkinData = [&](TQobsSkinData&) { ++appels; };
  // The frame looks for skin data when it is polished, not when it is built.
  EXPECT_EQ(panneau->SkinData(), nullptr);
  panneau->ensurePolished();
  interieur->QoSkinInformations().SetQoSkinData(rouge);
  // Polishing and then setting the same data come to a single initialisation.
  EXPECT_EQ(appels, 1);

  forme.QoSkinInformations().SetQoSkinData(gris);
  // The inner frame already has its data, so the new data of the window pass it by until a reset
  // empties the descendants too.
  EXPECT_EQ(interieur->SkinData(), rouge);
  forme.QoSkinInformations().ResetSkinData(true);
  forme.QoSkinInformations().SetQoSkinData(gris);
  EXPECT_EQ(interieur->SkinData(), gris);

  SetFont(*interieur, {.Color = clRed});
  gris->SetSkinJeuxCouleurs(kJeuxCouleurs[5]);
  // A font colour set by hand outlasts a change of colour set, while the palette follows it.
  EXPECT_EQ(GetFont(*interieur).Color, clRed);
  EXPECT_EQ(DepuisQt(interieur->palette().highlight().color()), kJeuxCouleurs[5].CouleurFoncee);
}

TEST_F(Socle, TheRadiusPassesToThoseWhoFollowTheirParent) {
  TQoPanelArrondi forme;
  forme.Arrondi().SetRayonCourbure(4);
  auto* suiveur = new TQoPanelArrondi(new QWidget(&forme));
  auto* libre = new TQoPanelArrondi(&forme);
  EXPECT_EQ(suiveur->Arrondi().GetRayonCourbure(), 4);
  // Setting its own radius takes this panel out of the following.
  libre->Arrondi().SetRayonCourbure(12);
  // Two values, to show that the link still holds after the first change.
  for (const int rayon : {5, 6}) {
    forme.Arrondi().SetRayonCourbure(rayon);
    EXPECT_EQ(suiveur->Arrondi().GetRayonCourbure(), rayon);
    EXPECT_EQ(libre->Arrondi().GetRayonCourbure(), 12);
  }
}

TEST_F(Socle, AWindowKeepsItsTopLeftCornerAndItsBorderFollowsItsState) {
  TQoPanelArrondi forme;
  forme.resize(40, 30);
  forme.Arrondi().SetBordure(true);
  forme.Arrondi().CouleurBordure.SetCouleur(true, clRed);
  Montrer(forme);
  EXPECT_TRUE(forme.mask().contains(QPoint(0, 0)));
  // Of the 40 by 30 window, the other three corners are rounded off by the mask.
  for (const QPoint coin : {QPoint(39, 0), QPoint(0, 29), QPoint(39, 29)}) EXPECT_FALSE(forme.mask().contains(coin));
  EXPECT_EQ(DepuisQt(forme.grab().toImage().pixelColor(20, 0)), clRed);
  forme.setEnabled(false);
  // Disabled, the border leaves the red given for the enabled state and turns grey.
  EXPECT_EQ(DepuisQt(forme.grab().toImage().pixelColor(20, 0)), 0xB3B3B3);
}

TEST_F(Socle, EnablingAContainerEnablesWhatWasDisabledBefore) {
  QWidget conteneur;
  auto* enfant = new QWidget(new QWidget(&conteneur));
  TQoTransmetteurActivation transmetteur(conteneur);
  int activations = 0;
  transmetteur.SurActivation = [&] { ++activations; };
  // Disabled by itself, which Qt would remember when the container is enabled again; the
  // transmitter overrides that.
  enfant->setEnabled(false);
  conteneur.setEnabled(false);
  conteneur.setEnabled(true);
  EXPECT_TRUE(enfant->isEnabled());
  EXPECT_EQ(activations, 1);
}

}  // namespace
