#pragma once

#include <fmt/ranges.h>

#include <QLineEdit>
#include <QVBoxLayout>

#include "controles/liste/saisie.h"
#include "controles/liste/sorted_string_list.h"
#include "tests/controles/sur_le_bureau.h"

// A skinned list of 100 rows with a creation row, shown; its cells read "A1", "B1", "C1", "A2"...
class AvecUneListe : public SurLeBureau {
 protected:
  using enum TKrTOption;
  using enum TypeToucheDeValidation;

  AvecUneListe() {
    fenetre.QoSkinInformations().SetQoSkinData(rouge);
    (new QVBoxLayout(&fenetre))->addWidget(&liste);
    liste.SetFixedRows(2);
    liste.SetKrTOptions({AvecMultiSelec, AvecCreation, AvecModification, AvecSuppression, AvecDeplacement});
    for (const auto& [nom, largeur] : {std::pair<std::string, int>{"A", 60}, {"B", 80}, {"C", 40}}) {
      liste.DefinirColonne(
          {.Nom = nom,
           .Largeur = largeur,
           .ProcedureDrawCellTitre = TitreDeColonne(nom),
           .ProcedureDrawCell = CelluleDeTexte([nom = nom](Cardinal n) { return nom + std::to_string(n); }),
           .ProcedureEdition = [this](auto&, int col, int row, auto& touche, bool& continuer) {
             editer({col, row}, touche, continuer);
           }});
    }
    liste.InitialiserNombreLignes(100);
    fenetre.resize(400, 360);
    Montrer(fenetre);
  }

  QWidget* Vue() { return liste.viewport(); }
  QPoint Centre(int col, int row) { return EnQt(liste.CellRect(col, row)).center(); }
  QPoint SurLigne(Cardinal ligne) { return Centre(0, liste.RangDeLigne(ligne)); }
  void Cliquer(QPoint point, Qt::KeyboardModifiers touches = {}) {
    QTest::mouseClick(Vue(), Qt::LeftButton, touches, point);
  }
  void Appuyer(QPoint point, Qt::KeyboardModifiers touches = {}) {
    QTest::mousePress(Vue(), Qt::LeftButton, touches, point);
  }
  void Relacher(QPoint point) { QTest::mouseRelease(Vue(), Qt::LeftButton, {}, point); }
  void Tirer(QPoint point) {
    QMouseEvent mouvement(QEvent::MouseMove, point, Vue()->mapToGlobal(point), Qt::NoButton, Qt::LeftButton, {});
    QApplication::sendEvent(Vue(), &mouvement);
  }
  void Glisser(QPoint de, QPoint a) {
    Appuyer(de);
    Tirer(a);
    Relacher(a);
  }
  std::string Choisies() const { return fmt::format("{}", fmt::join(liste.LignesSelectionnees(), " ")); }
  QLineEdit* Champ() { return fenetre.findChild<QLineEdit*>(); }

  std::function<void(TListCoord, TypeToucheDeValidation&, bool& continuer)> editer;
  AvecSkin<QWidget> fenetre;
  TKrTSortedStringList liste;
};
