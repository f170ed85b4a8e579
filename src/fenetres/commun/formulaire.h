#pragma once

#include <QBoxLayout>
#include <QKeyEvent>
#include <QLabel>
#include <QTabWidget>
#include <vector>

#include "application/langues/traductions.h"
#include "controles/champs/bouton.h"
#include "controles/champs/cases.h"
#include "controles/champs/edits.h"
#include "controles/champs/panneaux.h"
#include "fondation/objets/multicast_event.h"

// What the pages of the windows are made of, so that all have the same margins and the same voice.

inline constexpr Texte SupConstValider{"SupConstValider", "Valider"};
inline constexpr Texte SupConstAnnuler{"SupConstAnnuler", "Annuler"};
inline constexpr Texte SupConstSupprimer{"Fenetres_RS_Supprimer", "Supprimer"};
inline constexpr Texte RS_ColonneNom{"Fenetres_RS_Nom", "Nom"};

inline constexpr int kMargePage = 20;
inline constexpr int kEspace = 8;

QLabel* Intertitre(std::string_view texte, int taille = 9);
QLabel* Note(std::string_view texte = {});                // grey, on as many lines as it needs
QLabel* Libelle(std::string_view texte, QWidget& champ);  // also gives the field its accessible name
QLabel* TexteACopier(std::string_view nomAccessible);     // an address
TQobsSkinButton* Bouton(std::string_view titre, TNotifyEvent surClic);
QHBoxLayout* Rangee(std::initializer_list<QWidget*> controles);  // null: the free space
QVBoxLayout* Colonne(QWidget* page = nullptr);                   // with the margins of a page, when it has one

// Why something was refused, beside it. It takes no room while it has nothing to say.
class Refus : public QLabel {
 public:
  Refus();
  void Dire(std::string_view texte);
};

inline bool EstEntree(const QKeyEvent& touche) {
  return touche.key() == Qt::Key_Return || touche.key() == Qt::Key_Enter;
}

// A field whose Enter key is its own, and never the default button's.
template <typename Base>
class AvecEntree : public Base {
 public:
  TNotifyEvent SurEntree;

 protected:
  void keyPressEvent(QKeyEvent* touche) override {
    EstEntree(*touche) ? Declencher(SurEntree) : Base::keyPressEvent(touche);
  }
};

// Takes the text that is being typed in a field of that window; false when it is refused.
bool QuitterLeChamp(const QWidget& fenetre);
// Gives him that text back in its field, to be confirmed, though it was taken from him meanwhile.
TNotifyEvent RetenirLeTexteEnSaisie(const QWidget& fenetre);

// Tabs. Who goes to another one leaves his field, and stays when its text is refused.
class Onglets : public QTabWidget {
 public:
  Onglets();

 protected:
  bool eventFilter(QObject* barre, QEvent* evenement) override;
  void keyPressEvent(QKeyEvent* touche) override;
};

// Controls that show values held elsewhere, and follow an event.
class Page : public QWidget {
 public:
  void Actualiser();

 protected:
  explicit Page(TMulticastEvent<>& changement);

  void Suivre(TNotifyEvent actualiser);  // now, and at each change
  void SuivreActivation(QWidget& controle, std::function<bool()> actif);
  TQoSkinCheckBox* Case(std::string_view titre, std::function<bool()> lire, std::function<void(bool)> ecrire);
  TQoSkinRadioButton* Choix(std::string_view titre, std::function<bool()> lire, TNotifyEvent choisir);
  // Written by Enter, or when the user goes to another control. Escape shows the stored value again, and so does the
  // field once it is taken from him. `ecrire` answers why it refuses: that is shown, and the text stays to be
  // corrected.
  TQobsSkinEdit* Champ(Refus& refus, std::function<std::string()> lire,
                       std::function<std::string(const std::string&)> ecrire);

  void showEvent(QShowEvent*) override;

  TQobsSkinButton* FPrincipal = nullptr;  // drawn filled

 private:
  std::vector<TNotifyEvent> FSuivis;
  AbonnementEvenement FAbonnement;
};
