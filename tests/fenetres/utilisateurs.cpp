#include <QComboBox>
#include <QMenu>

#include "fenetres/utilisateurs/libelles_droits.h"
#include "liaison/utilisateurs/administration.h"
#include "tests/fenetres/devant_la_fenetre.h"

using testing::HasSubstr;

namespace {

class LesComptes : public DevantLaFenetre {
 protected:
  const TBaseXiUtilisateurs& AuServeur() { return serveur->Comptes.Gestion().GetBaseXiUTI(); }
  void Creer(const QString& bouton, std::initializer_list<const char*> textes) {
    for (const char* texte : textes) Taper(texte);
    Cliquer(bouton);
  }
  void AuMenu(const QString& titre) {
    Quand([] { return QApplication::activePopupWidget() != nullptr; },
          [titre] {
            auto& menu = dynamic_cast<QMenu&>(*QApplication::activePopupWidget());
            for (QAction* element : menu.actions()) {
              if (element->text() == titre) menu.setActiveAction(element);
            }
            QTest::keyClick(&menu, Qt::Key_Return);
          });
  }
  void ChoisirAuMenu(const QString& bouton, const QString& titre) {
    AuMenu(titre);
    Cliquer(bouton);
    Servir();  // what closes a menu would close one that opens at once, too
  }
};

TEST_F(LesComptes, AGroupIsMadeGivenAUserAndDeletedWithHim) {
  Jouer([&] {
    Identifier();
    Aller("GROUPES");
    Creer("Nouveau groupe", {"Accueil"});
    Creer("Renommer", {"Vie scolaire"});
    Creer("Déconnexion…", {"20"});
    Cliquer("Créer des cours");
    Servir();
    Capturer("groupes");
    ChoisirAuMenu("Accès…", "Consultation");
    Cliquer("Imprimer");
    const TXiGroupeUtilisateurs& groupes = AuServeur().GroupeUtilisateurs;
    const TypeGroupeUtilisateurs groupe = groupes.Get(groupes.NumeroDeNom("Vie scolaire"));
    EXPECT_EQ(groupe.Autorisations, GA_Consult);
    EXPECT_EQ(groupe.DelaiDeconnexion, 1200u);
    const TypeDroitsFonctionnels droits = EnsembleEnDroitsFonctionnels(TableauEnEnsembleDroits(groupe.Droits));
    EXPECT_FALSE(droits.Contient(TypeDroit::CreationDeCours) || droits.Contient(TypeDroit::ActivationImpressions));
    EXPECT_TRUE(droits.Contient(TypeDroit::ModificationDeCours));
    EXPECT_ANY_THROW(Trouver<QAbstractButton>("Modifier des cours"));

    Aller("UTILISATEURS");
    for (const char* code : {"", "c"}) {
      Taper("Martin Clair");
      Taper(code, Qt::SHIFT | Qt::Key_Backtab);  // back to the name
    }
    Creer("Nouvel utilisateur", {"Martin Claire", "cmartin"});
    EXPECT_NE(AuServeur().Utilisateur.FIndexParNom.Trouver("Martin Claire"), 0u);
    AuMenu("Vie scolaire");
    QTest::keyClick(&Trouver<ListeArticles>("Utilisateurs du serveur principal"), Qt::Key_F2);
    Capturer("utilisateurs");
    EXPECT_FALSE(AuServeur().AffectationUtilisateur.GroupeUtilisateurEstLibre(groupes.NumeroDeNom("Vie scolaire")));

    Aller("GROUPES");
    DansLaBoite([&] {
      Cliquer("Supprimer aussi ses utilisateurs");
      Capturer("suppression");
      Cliquer("Oui");
    });
    Cliquer("Supprimer");
    EXPECT_EQ(groupes.NumeroDeNom("Vie scolaire"), 0u);
    EXPECT_EQ(AuServeur().Utilisateur.NumeroDeLoginEnClair("cmartin"), 0u);
  });
}

TEST_F(LesComptes, TheOneWhoWasAskedAboutIsDeletedThoughTheRowsHaveMoved) {
  Jouer([&] {
    Identifier();
    Aller("UTILISATEURS");
    Creer("Nouvel utilisateur", {"Bernard", "b"});
    Taper("Zoe");
    Taper("b");
    Repondre("Fermer");
    Creer("Nouvel utilisateur", {"z"});  // the entry goes on where it was refused
    EXPECT_THAT(boite, HasSubstr("déjà celui de \"Bernard\""));
    EXPECT_NE(AuServeur().Utilisateur.FIndexParNom.Trouver("Zoe"), 0u);

    auto& liste = Trouver<ListeArticles>("Utilisateurs du serveur principal");
    liste.Selectionner(poste().Comptes.Utilisateur.IdentUtilisateurDeLogin(CrypterLogin("spr")));
    EXPECT_FALSE(Trouver<QAbstractButton>("Supprimer").isEnabled());
    QTest::keyClicks(&liste, "be");
    DansLaBoite([&] {
      Cardinal numero = 0;
      TAdministrationUtilisateurs(poste().Comptes).CreerUtilisateur("Albert", "a", numero);
      EXPECT_EQ(liste.LigneSelectionnee(1), 2u);
      Cliquer("Oui");
    });
    QTest::keyClick(&liste, Qt::Key_Delete);
    EXPECT_EQ(AuServeur().Utilisateur.NumeroDeLoginEnClair("b"), 0u);
    EXPECT_NE(AuServeur().Utilisateur.NumeroDeLoginEnClair("a"), 0u);

    Aller("PLANGS");
    Taper("Annexe");
    Taper("49400a");
    Repondre("Fermer");
    Creer("Nouveau profil", {"49400"});
    EXPECT_THAT(boite, HasSubstr("n'est pas valide"));
    EXPECT_NE(AuServeur().ProfilServeur.FIndexParNom.Trouver("Annexe"), 0u);
    Repondre("Oui");
    Cliquer("Supprimer");
    EXPECT_EQ(AuServeur().ProfilServeur.FIndexParNom.Trouver("Annexe"), 0u);
    EXPECT_NE(Trouver<ListeArticles>("Profils de serveur").Selection(), 0u);
    EXPECT_FALSE(Trouver<QAbstractButton>("Supprimer").isEnabled());  // it is in service
  });
}

TEST_F(LesComptes, AnEntryStaysOverItsRow) {
  Jouer([&] {
    Identifier();
    Aller("GROUPES");
    Creer("Nouveau groupe", {"Bureau"});
    auto& liste = Trouver<ListeArticles>("Groupes d'utilisateurs");
    Quand([] { return EstSaisieEnCours(); },
          [&] {
            Cardinal numero = 0;
            const int avant = liste.CellEnEdition().Y;
            TAdministrationUtilisateurs(poste().Comptes)
                .CreerGroupeUtilisateurs("Accueil", GA_Modif,
                                         EnsembleEnTableauDroits(DroitsParDefautSelonAutorisations(GA_Modif)), numero);
            const int apres = liste.CellEnEdition().Y;
            EXPECT_EQ(apres, avant + 1);
            EXPECT_EQ(liste.TexteCellule(0, apres), "Bureau");
            EXPECT_EQ(liste.viewport()->findChild<QLineEdit*>()->geometry(), EnQt(liste.CellRect(0, apres)));
          });
    Taper("Accueil");  // taken: it goes on there
    Repondre("Fermer");
    Creer("Renommer", {"Direction"});
    EXPECT_THAT(boite, HasSubstr("Le nom \"Accueil\" est déjà pris"));
    EXPECT_NE(AuServeur().GroupeUtilisateurs.NumeroDeNom("Accueil"), 0u);
    EXPECT_NE(AuServeur().GroupeUtilisateurs.NumeroDeNom("Direction"), 0u);
  });
}

TEST_F(LesComptes, ANewRowIsCreatedByWhateverEndsItsEntryOnceItLacksNothing) {
  Jouer([&] {
    serveur->Comptes.DefinirAdministrateur("autre", "secret");
    Identifier();
    Trouver<QAbstractButton>("Publier le site").setFocus();
    Aller("UTILISATEURS");
    auto& liste = Trouver<ListeArticles>("Utilisateurs du serveur principal");
    EXPECT_EQ(fiche().focusWidget(), &liste);  // and not the profile, which a letter would change
    const auto cliquer = [&](int col, int row) {
      QTest::mouseClick(liste.viewport(), Qt::LeftButton, {}, EnQt(liste.CellRect(col, row)).center());
    };
    const auto taperPuis = [&](const QString& texte, Tache geste) {
      Quand([] { return EstSaisieEnCours(); },
            [=, this] {
              QTest::keyClicks(fiche().focusWidget(), texte);
              geste();
            });
    };
    const auto ligne = [&] { return liste.TexteCellule(0, 1) + '/' + liste.TexteCellule(1, 1); };
    const auto nombre = [&] { return IdentsDe(AuServeur().Utilisateur).size(); };
    const auto existe = [&](const char* nom, const char* code) {
      const Cardinal numero = AuServeur().Utilisateur.FIndexParNom.Trouver(nom);
      return numero != 0 && numero == AuServeur().Utilisateur.NumeroDeLoginEnClair(code);
    };
    std::size_t avant = nombre();

    taperPuis("Claire Marin", [&] { Aller("GROUPES"); });  // to see what they are called
    cliquer(0, 1);
    Aller("UTILISATEURS");
    EXPECT_EQ(ligne(), "Claire Marin/");
    Servir();
    Capturer("en_attente");
    taperPuis("cmartin", [&] { cliquer(0, 1); });  // and back, with the mouse: the name is wrong
    taperPuis("Claire Martin", [&] { Commande("Verrouiller").trigger(); });
    cliquer(1, 1);
    fiche().Ecran->SetVerrouillageActif(false);
    EXPECT_EQ(ligne(), "Claire Martin/cmartin");
    EXPECT_EQ(nombre(), avant);
    taperPuis("", [&] { cliquer(0, 3); });
    cliquer(0, 1);
    EXPECT_TRUE(existe("Claire Martin", "cmartin"));
    EXPECT_EQ(ligne(), "/");

    taperPuis("Anne", [&] { Commande("Verrouiller").trigger(); });
    cliquer(0, 1);
    DansLaBoite([&] { DonnerLeCompte("autre", "secret"); });
    Cliquer("Déverrouiller…");
    EXPECT_EQ(ligne(), "/");  // not hers to create

    const std::pair<const char*, Tache> sorties[] = {{"a", [&] { Aller("GROUPES"); }},
                                                     {"b", [&] { EXPECT_FALSE(fiche().Close()); }},
                                                     {"c", [&] { Commande("Se déconnecter").trigger(); }},
                                                     {"d", [&] { cliquer(2, 1); }}};  // to give him a group
    for (const auto& [code, sortir] : sorties) {
      Aller("UTILISATEURS");
      Taper(code);
      taperPuis(code, sortir);
      Cliquer("Nouvel utilisateur");
      EXPECT_TRUE(existe(code, code)) << code;
    }
    EXPECT_EQ(nombre(), avant += 5);

    Taper("Louis Martin");
    taperPuis("cmartin", [&] { cliquer(0, 3); });
    Repondre("Fermer");
    Cliquer("Nouvel utilisateur");
    AttendreLesGestes();
    EXPECT_THAT(boite, HasSubstr("choisissez-en un autre"));
    taperPuis("", [&] { cliquer(0, 3); });  // he is not told again
    Cliquer("Nouvel utilisateur");
    EXPECT_EQ(ligne(), "Louis Martin/cmartin");
    Taper("", Qt::Key_Escape);
    Cliquer("Nouvel utilisateur");
    EXPECT_EQ(ligne(), "/");
    Taper("Louis Martin");
    taperPuis("lmartin", [&] { poste().Application.Terminer(); });  // with the machine
    Cliquer("Nouvel utilisateur");
    EXPECT_EQ(nombre(), avant);
  });
}

TEST_F(LesComptes, KeysThatComeInOneGoAreForTheNextTextAndAnswerNoQuestion) {
  Jouer([&] {
    Identifier();
    Aller("UTILISATEURS");
    Creer("Nouvel utilisateur", {"Claire", "claire"});
    Quand([] { return EstSaisieEnCours(); },
          [&] {
            QWidget* const champ = fiche().focusWidget();
            for (const char* texte : {"Anne", "claire", "x"}) {
              QTest::keyClicks(champ, texte);
              QTest::keyClick(champ, Qt::Key_Return);
            }
          });
    Repondre("Fermer");
    Creer("Nouvel utilisateur", {"anne"});
    EXPECT_THAT(boite, HasSubstr("Le code \"claire\""));
    EXPECT_NE(AuServeur().Utilisateur.NumeroDeLoginEnClair("anne"), 0u);
  });
}

TEST_F(LesComptes, NobodyTakesAwayHisOwnAccountOrWhatItMayDo) {
  Jouer([&] {
    serveur->Comptes.DefinirAdministrateur("chef", "secret");
    Identifier("chef", "secret");
    const auto permis = [&](const QString& bouton) { return Trouver<QAbstractButton>(bouton).isEnabled(); };
    Aller("PLANGS");
    Creer("Nouveau profil", {"Annexe", "49400"});
    Aller("UTILISATEURS");
    Trouver<ListeArticles>("Utilisateurs du serveur principal")
        .Selectionner(poste().Comptes.Utilisateur.IdentUtilisateurDeLogin(CrypterLogin("chef")));
    EXPECT_FALSE(permis("Supprimer") || permis("Changer de groupe…"));
    Trouver<QComboBox>("Groupes sur le profil").setCurrentText("Annexe");
    EXPECT_FALSE(permis("Supprimer"));
    ChoisirAuMenu("Changer de groupe…", "Modification");

    Aller("GROUPES");
    const TXiGroupeUtilisateurs& groupes = poste().Comptes.GroupeUtilisateurs;
    for (const auto& [groupe, supprimable] : {std::pair("Modification", false), {"Consultation", true}}) {
      Trouver<ListeArticles>("Groupes d'utilisateurs").Selectionner(groupes.NumeroEnIdent(groupes.NumeroDeNom(groupe)));
      EXPECT_EQ(permis("Supprimer"), supprimable) << groupe;
    }
  });
}

TEST_F(LesComptes, WhoseGroupIsTakenAwayIsAskedAbout) {
  Jouer([&] {
    Identifier();
    Aller("UTILISATEURS");
    Creer("Nouvel utilisateur", {"Bernard", "b"});
    ChoisirAuMenu("Changer de groupe…", "Modification");
    const auto aUnGroupe = [&] {
      return !AuServeur()
                  .AffectationUtilisateur
                  .NumerosArticlesDUtilisateurNumero(AuServeur().Utilisateur.NumeroDeLoginEnClair("b"))
                  .empty();
    };
    for (const auto& [reponse, garde] : {std::pair("Non", true), {"Oui", false}}) {
      AuMenu("Aucun groupe");
      Repondre(reponse);
      Cliquer("Changer de groupe…");
      AttendreLesGestes();
      EXPECT_THAT(boite, HasSubstr("\"Bernard\""));
      EXPECT_EQ(aUnGroupe(), garde);
    }
  });
}

TEST_F(LesComptes, AChangeThatGetsNoAnswerIsNotSaidToHaveFailed) {
  Jouer([&] {
    const auto sansReponse = [&](const char* bouton) {
      Repondre("Fermer");  // the notice of the broken link
      Repondre("Fermer");
      Cliquer(bouton);
      AttendreLesGestes();
      EXPECT_THAT(std::exchange(boite, {}), HasSubstr("vérifiez à son retour"));
    };
    Identifier();
    Aller("UTILISATEURS");
    Taper("Bernard");
    Quand([] { return EstSaisieEnCours(); },
          [&] {
            QTest::keyClicks(fiche().focusWidget(), "b");
            serveur.reset();
            QTest::keyClick(fiche().focusWidget(), Qt::Key_Return);
          });
    sansReponse("Nouvel utilisateur");

    DemarrerServeur();
    Cliquer("Se connecter");
    AttendreEtat(EHC_EnEdition);
    Aller("UTILISATEURS");
    Quand([] { return EstSaisieEnCours(); }, [&] { Aller("GROUPES"); });  // nothing has to be corrected
    Cliquer("Nouvel utilisateur");
    Aller("UTILISATEURS");
    DansLaBoite([&] {
      serveur.reset();
      Cliquer("Oui");
    });
    sansReponse("Supprimer");
  });
}

TEST_F(LesComptes, WhoIsNoAdministratorOnlyLooks) {
  Jouer([&] {
    Identifier();
    Aller("UTILISATEURS");
    Creer("Nouvel utilisateur", {"Bernard", "b"});
    ChoisirAuMenu("Changer de groupe…", "Modification");
    Aller("GROUPES");
    Creer("Nouveau groupe", {"Accueil"});
    Commande("Se déconnecter").trigger();
    AttendreEtat(EHC_RechercheControleurSuspendue);
    Cliquer("Se connecter");
    Identifier("b");
    for (const char* onglet : {"PLANGS", "UTILISATEURS", "GROUPES"}) {
      Aller(onglet);
      EXPECT_THAT(Lisible(), HasSubstr("Seul un administrateur"));
      const QWidget& page = *fiche().Ecran->Travail->currentWidget();
      for (QWidget* controle : page.findChildren<QWidget*>()) {
        if (auto* liste = dynamic_cast<ListeArticles*>(controle))
          QTest::keyClicks(liste, onglet[0] == 'G' ? "ac" : "b");
      }
      for (const QAbstractButton* bouton : page.findChildren<QAbstractButton*>()) {
        EXPECT_FALSE(bouton->isVisible() && bouton->isEnabled()) << DepuisQt(bouton->text());
      }
    }
  });
}

TEST_F(LesComptes, ManyUsersArriveWithoutARedrawForEach) {
  Jouer([&] {
    for (int i = 0; i < 60; ++i) serveur->Comptes.DefinirAdministrateur("u" + std::to_string(i), "secret");
    int changements = 0;
    const auto guet = poste().SurChangement.Add([&] { ++changements; });
    Identifier();
    EXPECT_LT(changements, 30);
    Aller("UTILISATEURS");
    EXPECT_GT(Trouver<ListeArticles>("Utilisateurs du serveur principal").GetRowCount(), 60);
  });
}

TEST(LibellesDesDroits, EveryRightHasItsBox) {
  TypeDroitsFonctionnels proposes{TypeDroit::NouvelleVersion};
  for (const RubriqueDroits& rubrique : RubriquesDesDroits()) {
    for (const LibelleDroit& droit : rubrique.Droits) proposes.Ajouter(droit.Droit);
  }
  EXPECT_TRUE(proposes == EnsembleEnDroitsFonctionnels(TousLesDroits));
}

}  // namespace
