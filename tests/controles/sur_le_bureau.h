#pragma once

#include <gtest/gtest.h>

#include <QtTest/qtestkeyboard.h>
#include <QtTest/qtestmouse.h>
#include <QWidget>

#include "controles/peau/gestion_skin.h"
#include "controles/socle/bureau.h"
#include "fondation/objets/extensions.h"

// A loop that the desktop shares, and the program's skin. Never QTest::qWait: it would leave the loop out.
class SurLeBureau : public testing::Test {
 protected:
  SurLeBureau() {
    bureau.Rejoindre(boucle);
    TSingletonDictionnaireExtensions::AjouterExtension<IGestionSkin>(skins);
  }
  ~SurLeBureau() override {
    TSingletonDictionnaireExtensions::ViderExtensions();
    bureau.Quitter();
  }

  // What the user does during the next call that waits for him; one gesture after the other.
  void Ensuite(Tache geste) { boucle.Poster(std::move(geste)); }
  void Servir() {
    for (int i = 0; i < 5; ++i) bureau.TraiterMessages();
  }
  void Montrer(QWidget& fenetre) {
    fenetre.show();
    fenetre.activateWindow();
    Servir();
  }
  // With the variable CAPTURES, a picture of the control in that folder, for whoever wants to look at it.
  static void Capturer(QWidget& controle, const QString& nom) {
    const QString dossier = qEnvironmentVariable("CAPTURES");
    if (!dossier.isEmpty()) controle.grab().save(dossier + "/" + nom + ".png");
  }

  Bureau& bureau = Bureau::Courant();
  Boucle boucle;
  const std::shared_ptr<TGestionSkinCX> skins = std::make_shared<TGestionSkinCX>();
  TQobsSkinData* const rouge = skins->GetSkinData(kSkinFenetres);
  TQobsSkinData* const gris = skins->GetSkinData(kSkinBoites);

 private:
  // A wait that nobody answers fails its test instead of hanging.
  Boucle::Abonnement FSecours = boucle.Minuterie(std::chrono::seconds(60), false, [this] {
    ADD_FAILURE() << "nobody ended the wait";
    boucle.Terminer();
  });
};
