#include <QContextMenuEvent>
#include <QPushButton>
#include <deque>

#include "tests/controles/liste/avec_une_liste.h"

namespace {

class EnPlace : public AvecUneListe {
 protected:
  using enum DrapeauSaisie;
  using Etat = EnsembleDe<DrapeauSaisie>;

  EnPlace() {
    liste.SurTerminerEdition = [this] { parcours += "fin"; };
  }
  // Each entry ends with the next key; the one after the last is cancelled.
  void Repondre(std::deque<TypeToucheDeValidation> touches) {
    parcours.clear();
    editer = [this, touches](TListCoord cellule, TypeToucheDeValidation& touche, bool& continuer) mutable {
      parcours += fmt::format("{}{} ", liste.NomColonneAffichee(cellule.X + 1), liste.NumeroDeLigne(cellule.Y));
      continuer = !touches.empty();
      if (!continuer) return;
      touche = touches.front();
      touches.pop_front();
    };
  }
  void Taper(const QString& frappe) { QTest::keyClicks(Champ(), frappe); }
  void Presser(Qt::Key touche) { QTest::keyClick(Champ(), touche); }
  bool Saisir(Tache geste, const OptionsSaisie& options = {}) {
    Ensuite(std::move(geste));
    return SaisirTexteDansCellule(liste, 1, 3, texte, touche, options);
  }

  std::string parcours;
  std::string texte = "Łukasz";
  TypeToucheDeValidation touche = tvAucune;
};

TEST_F(EnPlace, CreationFollowsItsOrderUntilTheOwnerHasEnough) {
  for (const auto& [numero, position] : {std::pair{3, 1}, {1, 2}, {2, 9}}) liste.DefinirOrdreCreation(numero, position);
  int lignes = 0;
  liste.SurTerminerCreation = [&] { return ++lignes < 2; };
  Repondre({tvRetour, tvTabulationAvant, tvRetour, tvRetour, tvRetour, tvRetour, tvRetour});
  Cliquer(Centre(1, 1));
  EXPECT_EQ(parcours, "C0 A0 A0 B0 C0 A0 B0 fin");
  EXPECT_TRUE(liste.ModeState().EstVide());

  liste.SupprimerColonne(1);
  Repondre({tvRetour, tvRetour});
  QTest::keyClick(&liste, Qt::Key_Insert);
  EXPECT_EQ(parcours, "C0 B0 fin");
}

TEST_F(EnPlace, CreationNeverStaysOnAColumnThatIsNotEntered) {
  liste.SurContinuerEdition = [](TListCoord, TypeToucheDeValidation, TListCoord&) {};
  liste.Colonne(1)->Editable = false;
  Repondre({});
  liste.EditerCreation();
  EXPECT_EQ(parcours, "B0 fin");
  liste.Colonne(2)->Editable = liste.Colonne(3)->Editable = false;
  Repondre({});
  liste.EditerCreation();
  EXPECT_EQ(parcours, "fin");
}

TEST_F(EnPlace, ModificationWalksByItsKeysOverTheEditableColumns) {
  liste.Colonne(2)->Editable = false;
  liste.InitialiserNombreLignes(3);
  const std::tuple<int, bool, std::deque<TypeToucheDeValidation>, std::string> cas[] = {
      {0, false, {tvRetour, tvRetour}, "A2 A3 fin"},
      {0, false, {tvTabulationAvant, tvFlecheHaut, tvAucune, tvFlecheGauche, tvFlecheGauche}, "A2 C2 C1 C1 A1 fin"},
      {1, false, {}, ""},
      {1, true, {tvFin}, "C2 fin"}};
  for (const auto& [col, auPlusProche, touches, attendu] : cas) {
    liste.EditerAuPlusProche = auPlusProche;
    Repondre(touches);
    QTest::mouseDClick(Vue(), Qt::LeftButton, {}, Centre(col, 3));
    EXPECT_EQ(parcours, attendu);
  }
  liste.Colonne(3)->Editable = false;
  Repondre({});
  liste.EditerModification({2, 3});
  EXPECT_EQ(parcours, "A2 fin");
}

TEST_F(EnPlace, AFailingProcedureLeavesNoEntryRunning) {
  editer = [&](TListCoord cellule, auto&, bool&) {
    EXPECT_TRUE(liste.IsCellEnEdition(cellule.X, cellule.Y));
    throw std::runtime_error("refus");
  };
  EXPECT_THROW(liste.EditerModification({0, 2}), std::runtime_error);
  EXPECT_FALSE(liste.EnEdition());
}

TEST_F(EnPlace, EachWayOutOfAFieldHasItsAnswerAndState) {
  QPushButton bouton(&fenetre);
  bouton.show();
  bureau.SurErreur = [](const std::exception&) {};
  liste.OnMouseEnter = [] { throw std::runtime_error("fenêtre"); };
  QEnterEvent entree({}, {}, {});
  const std::tuple<Tache, Etat, TypeToucheDeValidation> cas[] = {
      {[&] { Presser(Qt::Key_Enter); }, {Validee}, tvRetour},
      {[&] { Presser(Qt::Key_Tab); }, {Validee}, tvTabulationAvant},
      {[&] { Presser(Qt::Key_Escape); }, {Annulee}, tvAucune},
      {[&] { Cliquer(SurLigne(5)); }, {Validee, Sortie}, tvAucune},
      {[&] { bouton.setFocus(); }, {Validee, Sortie}, tvAucune},
      {[&] { TerminerSaisieEnCours(true); }, {Annulee}, tvAucune},
      {[&] {
         EXPECT_FALSE(SaisirNombreDansRect(fenetre, {0, 0, 9, 9}, texte, touche));
       },
       {Validee, Sortie},
       tvAucune},
      {[&] { QApplication::sendEvent(Vue(), &entree); }, {Erreur}, tvAucune},
      {[&] { delete Champ(); }, {Annulee}, tvAucune},
      {[&] { boucle.Terminer(); }, {Annulee}, tvAucune}};
  for (int rang = 0; const auto& [sortie, etat, finale] : cas) {
    SCOPED_TRACE(rang++);
    texte = "Łukasz";
    const bool validee = Saisir(
        [&, &sortie = sortie] {
          Taper("s  ");
          sortie();
        },
        {.FonctionTest = TestValidationRetourTabulation, .AutoSelect = false});
    EXPECT_EQ(std::tuple(validee, EtatSaisie(), touche), std::tuple(etat.Contient(Validee), etat, finale));
    EXPECT_EQ(texte, validee ? "Łukaszs" : "Łukasz");
    EXPECT_FALSE(EstSaisieEnCours());
  }
  EXPECT_EQ(Choisies(), "");
  bureau.SurErreur = {};
}

TEST_F(EnPlace, KeysBehindTheOneThatEndsAnEntryAreForTheNextTextAndNeverForARefusedOne) {
  for (const auto& [repris, attendu] : {std::pair("", "Zoe"), {"a", "a"}}) {
    texte.clear();
    EXPECT_TRUE(Saisir([&] {
      Taper("a");
      Presser(Qt::Key_Return);
      Taper("Zoe");
    }));
    EXPECT_EQ(texte, "a");
    texte = repris;
    EXPECT_TRUE(Saisir([&] {
      Servir();
      Presser(Qt::Key_Return);
    }));
    EXPECT_EQ(texte, attendu);
  }
}

TEST_F(EnPlace, KeysThatWaitBehindTheMenuOfAnEntryLeaveTheMachineAtRest) {
  struct Guet : QObject {
    bool eventFilter(QObject*, QEvent* evenement) override {
      Appels += evenement->type() == QEvent::MetaCall;
      return false;
    }
    int Appels = 0;
  } guet;
  fenetre.installEventFilter(&guet);
  Saisir([&] {
    Presser(Qt::Key_Return);
    Taper("x");
    Ensuite([&] {
      Servir();
      EXPECT_EQ(guet.Appels, 0);
      QApplication::activePopupWidget()->close();
    });
    QContextMenuEvent demande(QContextMenuEvent::Keyboard, {}, {});
    QApplication::sendEvent(Champ(), &demande);
  });
}

TEST_F(EnPlace, ADoubleClickThatEndsAnEntryBeginsNoOther) {
  Repondre({});
  Saisir([&] { Cliquer(SurLigne(5)); });
  const auto seconde = [&] {
    QTest::mouseEvent(QTest::MouseDClick, Vue(), Qt::LeftButton, {}, SurLigne(5));
    Relacher(SurLigne(5));
  };
  seconde();
  EXPECT_EQ(parcours, "");  // the rows may have moved between its halves
  Cliquer(SurLigne(5));
  seconde();
  EXPECT_EQ(parcours, "A5 fin");
}

TEST_F(EnPlace, AMandatoryFieldIsNotValidatedEmptyAndKeepsTheListStill) {
  EXPECT_FALSE(Saisir(
      [&] {
        for (const auto k : {Qt::Key_Delete, Qt::Key_Return, Qt::Key_Down}) Presser(k);
        QFocusEvent menu(QEvent::FocusOut, Qt::PopupFocusReason);
        QApplication::sendEvent(Champ(), &menu);
        EXPECT_TRUE(EtatSaisie().EstVide());
        TerminerSaisieEnCours(false);
      },
      {.SaisieObligatoire = true}));
  EXPECT_EQ(EtatSaisie(), Etat{Annulee});
  EXPECT_EQ(Choisies(), "");
  EXPECT_TRUE(liste.hasFocus());
}

TEST_F(EnPlace, TheFieldFollowsItsCellWhenTheWindowGrows) {
  liste.SetColonneElastique(0);
  editer = [&](TListCoord, auto&, bool& continuer) {
    continuer = Saisir([&] {
      fenetre.resize(600, 200);
      Servir();
      Capturer(fenetre, "liste_modification");
      EXPECT_EQ(Champ()->geometry(), EnQt(liste.CellRect(1, 3)));
      Presser(Qt::Key_Escape);
    });
  };
  liste.AjouterSelection(2);
  QTest::mouseDClick(Vue(), Qt::LeftButton, {}, Centre(1, 3));
  EXPECT_EQ(parcours, "fin");
}

TEST_F(EnPlace, ANumberFollowsItsMask) {
  const std::tuple<FormatNombre, QString, int, std::string> cas[] = {{{"999"}, "-12a.345", 0, "123"},
                                                                     {{"##.#", true}, "-1.25", 0, "-1,2"},
                                                                     {{"99", false, true}, "98", 3, "99"},
                                                                     {{"9", true}, "-", 0, ""}};
  for (const auto& [format, frappe, montees, attendu] : cas) {
    texte = "7";
    Ensuite([&, frappe = frappe, montees = montees] {
      Taper(frappe);
      for (int i = 0; i < montees; ++i) Presser(Qt::Key_Up);
      Presser(Qt::Key_Return);
    });
    EXPECT_TRUE(SaisirNombreDansRect(*Vue(), liste.CellRect(1, 3), texte, touche, format));
    EXPECT_EQ(texte, attendu);
  }
}

TEST_F(EnPlace, AUserIsCreatedWithTheKeyboardAlone) {
  std::vector<std::array<std::string, 3>> lignes = {{"Bérénice Aubry", "BAU", "Administration"},
                                                    {"Łukasz Nowak", "LNO", "Scolarité"},
                                                    {"Odile Perrin", "OPE", "Consultation"}};
  std::array<std::string, 3> nouvelle;
  liste.SupprimerColonnes();
  for (int i = 0; const std::string nom : {"Nom", "Code", "Groupe"}) {
    const auto cellule = CelluleDeTexte([&, i](Cardinal n) { return n == 0 ? nouvelle[i] : lignes[n - 1][i]; });
    liste.DefinirColonne(
        {nom, 110, TitreDeColonne(nom), cellule, cellule, [&](auto&, int col, int row, auto& finale, bool& continuer) {
           Ensuite([&, col] {
             Taper(col == 0 ? "Yann Morel" : "YMO");
             if (col == 1) Capturer(fenetre, "liste_creation");
             Presser(Qt::Key_Return);
           });
           SaisirTexteDansCellule(liste, col, row, nouvelle[col], finale);
           continuer = SaisieValideeParTouche();
         }});
    ++i;
  }
  liste.Colonne(3)->Editable = false;
  liste.SetColonneElastique(0);
  liste.LibelleCreationCourt = "Créer un utilisateur";
  liste.SurTerminerCreation = [&] {
    lignes.push_back(std::exchange(nouvelle, {}));
    liste.InitialiserNombreLignes(4);
    return false;
  };
  liste.InitialiserNombreLignes(3);
  liste.Trier({"Nom"});
  QTest::keyClick(&liste, Qt::Key_Insert);
  QTest::keyClick(&liste, Qt::Key_Down);
  EXPECT_EQ(liste.TexteCellule(0, 5) + liste.TexteCellule(1, 5), "Yann MorelYMO");
  Capturer(fenetre, "liste");
}

}  // namespace
