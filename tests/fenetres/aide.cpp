#include <QTextEdit>
#include <sstream>

#include "controles/peau/gestion_skin.h"
#include "controles/socle/monsieur_fiche.h"
#include "fenetres/aide/traduction_editeur.h"
#include "tests/fenetres/devant_la_fenetre.h"

using testing::HasSubstr;

namespace {

class LEditeurDeMessages : public testing::Test {
 protected:
  using enum TQoTypeEditeur;
  using enum TQoBDBouton;

  LEditeurDeMessages() { editeur.show(); }
  void ToutPermettre() {
    for (const auto type : {QoBoite, QoInformation, QoConfirmation}) editeur.SetTypePossible(type, {true, {QoBOK}});
  }

  Habillage habillage;
  TQoTraductionEditeur editeur{nullptr, TypeEnvironnementEditeur::EETraduction, SkinDataDe(kSkinBoites)};
};

TEST_F(LEditeurDeMessages, AKindThatIsNotPossibleGivesWayToTheFirstThatIs) {
  EXPECT_TRUE(dynamic_cast<TQoMrFicheEditeur*>(editeur.MessageFormatte()));
  editeur.SetTypeCourant(QoBoite);
  EXPECT_EQ(editeur.GetTypeCourant(), QoAide);

  editeur.SetTypePossible(QoConfirmation, {true, {QoBYes}});
  editeur.SetTypePossible(QoAide, {});
  ASSERT_TRUE(dynamic_cast<TQoConfirmation*>(editeur.MessageFormatte()));
  editeur.SetTypePossible(QoConfirmation, {true, {QoBYes, QoBNo}});
  ASSERT_TRUE(editeur.MessageFormatte()->Bouton(QoBNo));
  editeur.MessageFormatte()->Bouton(QoBNo)->click();
  EXPECT_TRUE(editeur.MessageFormatte()->isVisible() && !editeur.MessageFormatte()->isWindow());
  EXPECT_EQ(editeur.MessageFormatte()->geometry(), editeur.rect());

  editeur.SetTypePossible(QoConfirmation, {});
  EXPECT_EQ(editeur.GetTypeCourant(), QoAucun);
  EXPECT_EQ(editeur.MessageFormatte(), nullptr);
}

TEST_F(LEditeurDeMessages, WhatWasTypedOutlastsEveryKindAndTheDescription) {
  ToutPermettre();
  editeur.SetTitre("Un titre <long> & \"cité\", qui ne tient sur une seule ligne que dans une fenêtre assez large");
  editeur.SetHeader({1, 2, 3, 4});
  editeur.SetTexteRiche("<b>Łódź</b> ]]>");
  QTest::keyClicks(editeur.Cadre().Editeur, "lu");
  editeur.SetMode(TQoModeEditeur::QoMConception);
  QTest::keyClicks(editeur.Cadre().Editeur, "vu ");

  for (const auto type : {QoAucun, QoBoite, QoInformation, QoConfirmation, QoAide}) {
    SCOPED_TRACE(NomValeur(type));
    editeur.SetTypeCourant(type);
    editeur.SetLargeurEditeur(700);
    editeur.SetHauteurEditeur(150);
    EXPECT_FALSE(editeur.Cadre().Editeur->isReadOnly());
    EXPECT_EQ(editeur.Cadre().Editeur->mapToGlobal(QPoint()) - editeur.mapToGlobal(QPoint()) + editeur.pos(),
              QPoint(editeur.LeftEditeur(), editeur.TopEditeur()));
    std::stringstream flux;
    editeur.EcrireDansFlux(flux);
    for (const auto lieu : {TypeEnvironnementEditeur::EETraduction, TypeEnvironnementEditeur::EEApplication}) {
      TQoTraductionEditeur relu(nullptr, lieu, SkinDataDe(kSkinBoites));
      relu.LireDepuisFlux(flux.seekg(0));
      EXPECT_EQ(relu.GetValeurDfm(), flux.str());
      EXPECT_EQ(relu.GetTypeCourant(), type);
      EXPECT_EQ(QSize(relu.GetLargeurEditeur(), relu.GetHauteurEditeur()), QSize(700, 150));
      EXPECT_EQ(relu.GetHeader(), (TEnteteTexteRiche{1, 2, 3, 4}));
      EXPECT_THAT(relu.GetTitre(), HasSubstr("<long> & \"cité\""));
      EXPECT_EQ(DepuisQt(relu.Cadre().Editeur->toPlainText()), "vu Łódź ]]>");
    }
  }
}

TEST_F(LEditeurDeMessages, ADescriptionThatCannotBeReadChangesNothing) {
  editeur.SetTitre("Avant");
  for (const char* xml :
       {"", "<Autre/>", R"(<TQoTraductionEditeur Titre="x">)", R"(<TQoTraductionEditeur TypeCourant="QoRien"/>)",
        R"(<TQoTraductionEditeur><Boite Boutons="QoBOK, 12"/></TQoTraductionEditeur>)"}) {
    EXPECT_THROW(editeur.SetValeurDfm(xml), EReadError) << xml;
  }
  EXPECT_EQ(editeur.GetTitre(), "Avant");
}

TEST_F(DevantLaFenetre, TheHelpOnPublishingIsBehindItsButtonAndF1) {
  Jouer([&] {
    AttendreEtat(EHC_EnCoursDeSaisieDuLogin);
    const auto lire = [&] {
      EXPECT_THAT(DepuisQt(Trouver<QTextEdit>("Texte du message").toPlainText()), HasSubstr("Publier le site"));
      Capturer("aide");
      Cliquer("Fermer");
    };
    TQoFlatBoutonImage& bouton = *fiche().Titre().Bouton(BoutonTitre::Aide);
    EXPECT_EQ(bouton.toolTip(), "Publier les emplois du temps");
    DansLaBoite(lire);
    bouton.click();
    DansLaBoite(lire);
    QTest::keyClick(&Trouver<QLineEdit>("Mot de passe"), Qt::Key_F1);
    DansLaBoite(lire);
    EXPECT_EQ(MonsieurFiche()->AfficherMessageFormate("AidePublication"), mrOk);
    for (const char* identifiant : {"", "Inconnue"}) {
      EXPECT_EQ(MonsieurFiche()->AfficherMessageFormate(identifiant), mrNone);
      EXPECT_EQ(MonsieurFiche()->TitreAide(identifiant), "");
    }
  });
}

}  // namespace
