#include <QLabel>
#include <QLineEdit>
#include <QScreen>

#include "controles/formes/forme_arrondie.h"
#include "controles/formes/skin_panel_titre.h"
#include "controles/socle/monsieur_fiche.h"
#include "tests/controles/sur_le_bureau.h"

namespace {

using Formes = SurLeBureau;
using enum BoutonTitre;

TEST_F(Formes, AFlatButtonShowsTheImageOfItsState) {
  QWidget parent;
  TQoFlatBoutonImage bouton(&parent), voisin(&parent);
  bouton.SetGraphic(QImage(100, 20, QImage::Format_RGB32));
  EXPECT_EQ(bouton.size(), QSize(16, 20));
  std::string images;
  const auto noter = [&] { images += std::to_string(bouton.NumeroImage()); };
  bouton.SetDown(true);  // it has no group
  noter();
  bouton.SetMouseOn(true);
  noter();
  for (auto* membre : {&bouton, &voisin}) membre->SetGroupIndex(3);
  QTest::mousePress(&bouton, Qt::LeftButton);
  noter();
  QTest::mouseRelease(&bouton, Qt::LeftButton);
  bouton.click();
  noter();
  bouton.SetMouseOn(true);
  noter();
  voisin.SetAllowAllUp(true);
  bouton.click();
  noter();
  bouton.setEnabled(false);
  noter();
  EXPECT_EQ(images, "0423541");
}

TEST_F(Formes, ABandLaysItsButtonsOutFromTheRight) {
  TQoPanelTitre bandeau;
  bandeau.resize(300, 22);
  for (const auto bouton : {Aide, Punaise, Punaise, Fermer}) bandeau.SetBouton(bouton, true);
  bandeau.AjouterUnBouton(-1, "Imprimer");
  EXPECT_EQ(bandeau.PositionAvantPermierBouton(), 300 - 4 * 26 - 8);
  bandeau.SupprimerUnBouton("IMPRIMER");
  bandeau.SetBouton(Punaise, false);
  EXPECT_EQ(bandeau.Bouton(Fermer)->x(), 274);
  EXPECT_EQ(bandeau.Bouton(Aide)->x(), 248);
  EXPECT_EQ(bandeau.findChild<QLabel*>()->width(), 240);

  for (const auto bouton : {Punaise, BasculeCours}) bandeau.SetBouton(bouton, true);
  bandeau.Bouton(Punaise)->click();
  bandeau.Bouton(BasculeCours)->click();
  EXPECT_FALSE(bandeau.Bouton(Punaise)->GetDown() || bandeau.GetAfficherCoursSelection());
}

TEST_F(Formes, TheHelpButtonAsksTheAssistantElseItsEvent) {
  struct Assistant : IMonsieurFiche {
    std::string vus;
    TModalResult AfficherMessageFormate(const std::string& identifiant) override {
      vus += identifiant;
      return mrOk;
    }
    std::string TitreMessageFormate(const std::string&) override { return "Titre"; }
  };
  const auto assistant = std::make_shared<Assistant>();
  TQoSkinFormArrondie forme;
  forme.OnBoutonAideTitreClick = [&] { assistant->vus += "événement,"; };
  forme.Titre().SetBouton(Aide, true);
  forme.Titre().SetIdentifiantAide("aide");
  forme.Titre().Bouton(Aide)->click();
  TSingletonDictionnaireExtensions::AjouterExtension<IMonsieurFiche>(assistant);
  forme.Titre().SetIdentifiantAide("aide");
  forme.Titre().Bouton(Aide)->click();
  EXPECT_EQ(assistant->vus, "événement,aide");
  EXPECT_EQ(forme.Titre().Bouton(Aide)->toolTip(), "Titre");
}

TEST_F(Formes, TheClientAreaKeepsItsSizeWhateverTheBandDoes) {
  TQoSkinFormArrondie forme(nullptr, "Court", rouge);
  forme.SetClientSize({200, 100});
  const int hauteur = forme.height();
  for (const bool montree : {false, true}) {
    if (montree) Montrer(forme);
    forme.SetCaption("Un titre bien trop long pour tenir sur une seule ligne ni même sur deux lignes du bandeau");
    EXPECT_GT(forme.height(), hauteur);
    EXPECT_EQ(forme.Client().size(), QSize(200, 100));
    forme.SetAvecTitre(false);
    EXPECT_EQ(forme.size(), QSize(208, 108));
    forme.SetAvecTitre(true);
    forme.SetCaption("Court");
    EXPECT_EQ(forme.height(), hauteur);
  }
  for (const auto& [rayon, bordure] : {std::pair{8, 4}, {5, 4}, {15, 6}}) {
    forme.Arrondi().SetRayonCourbure(rayon);
    forme.SetBorderWidth(1);
    EXPECT_EQ(forme.GetBorderWidth(), bordure);
  }
}

TEST_F(Formes, EscapeTheCrossAndTheDesktopCloseAFormUnlessItRefuses) {
  TQoSkinFormArrondie forme(nullptr, "Titre", rouge);
  auto* champ = new QLineEdit(&forme.Client());
  std::string ordre;
  forme.OnBoutonFermerTitreClick = [&] { ordre += 'x'; };
  forme.OnCloseQuery = [&] { return (ordre += '?').size() > 4; };
  Ensuite([&] {
    EXPECT_EQ(forme.focusWidget(), champ);
    champ->setEnabled(false);
    EXPECT_EQ(forme.focusWidget(), nullptr) << "the space bar would close the form";
    champ->setEnabled(true);
    forme.Titre().Bouton(Fermer)->click();
    forme.close();
    EXPECT_TRUE(forme.isVisible());
    QTest::keyClick(champ, Qt::Key_Escape);
  });
  EXPECT_EQ(forme.Afficher(), mrCancel);
  EXPECT_EQ(ordre, "x?x??");

  auto* bouton = new TQobsSkinButton(&forme.Client(), "Non");
  bouton->Cancel = true;
  bouton->ModalResult = mrNo;
  Ensuite([&] { QTest::keyClick(champ, Qt::Key_Escape); });
  EXPECT_EQ(forme.Afficher(), mrNo);
}

TEST_F(Formes, TheBandFollowsTheActivationAndTheSizeOfItsWindow) {
  TQoSkinFormArrondie forme(nullptr, "Titre", rouge), autre;
  forme.Titre().SetBouton(Maximiser, true);
  Montrer(forme);
  EXPECT_EQ(forme.Titre().GetColor(), kJeuxCouleurs[2].CouleurFoncee);
  Montrer(autre);
  EXPECT_EQ(forme.Titre().GetColor(), kJeuxCouleurs[2].CouleurMoyen1);

  EXPECT_FALSE(forme.BordsSousPoint({0, 50}));
  forme.Resizeable = true;
  EXPECT_EQ(forme.BordsSousPoint({0, 50}), Qt::LeftEdge);
  EXPECT_EQ(forme.BordsSousPoint({forme.width() - 10, forme.height() - 10}), Qt::RightEdge | Qt::BottomEdge);
  QTest::mouseDClick(&forme.Titre(), Qt::LeftButton);
  EXPECT_FALSE(forme.isMaximized());
  forme.SetDblClickTitreMaximiser(true);
  QTest::mouseDClick(&forme.Titre(), Qt::LeftButton);
  EXPECT_TRUE(forme.isMaximized() && forme.Titre().Bouton(TailleNormal)->isVisible());
}

TEST_F(Formes, AWindowHasItsPlaceBeforeTheDesktopHearsOfIt) {
  struct Forme : TQoSkinFormArrondie {
    QRect annoncee;
    bool event(QEvent* evenement) override {
      if (evenement->type() == QEvent::WinIdChange) annoncee = geometry();
      return TQoSkinFormArrondie::event(evenement);
    }
  } forme;
  Montrer(forme);
  EXPECT_NE(forme.pos(), QPoint());
  EXPECT_EQ(forme.annoncee, forme.geometry());

  forme.move(150, 200);
  for (QWidget* proprietaire : {static_cast<QWidget*>(&forme), static_cast<QWidget*>(nullptr)}) {
    TQoCustomFormArrondie boite(proprietaire);
    boite.resize(200, 101);
    Montrer(boite);
    EXPECT_EQ(boite.geometry().center(), forme.geometry().center());
    boite.hide();
    Montrer(forme);
  }

  TQoCustomFormArrondie grande(&forme);
  grande.Resizeable = true;
  grande.resize(5000, 5000);
  Montrer(grande);
  EXPECT_EQ(grande.geometry(), grande.screen()->geometry());
}

}  // namespace
