#pragma once

#include <array>
#include <string>
#include <vector>

#include "controles/champs/cases.h"
#include "controles/champs/panneaux.h"
#include "controles/socle/frame.h"

struct OptionsChoix {
  std::string Nom;    // by which it is found again, whatever the letter case; empty: its text
  int Position = -1;  // negative: at the end
  int Niveau = 0;     // of indentation
  bool Checked = false;
  TNotifyEvent OnClick;
};

// What a message box holds: a message and a question, each under a title, choices, and a check box at the bottom.
// What is empty takes no room. It grows, and its box with it, up to its greatest height; beyond that it scrolls.
class TFrameNCheckBox : public TQoFrame {
 public:
  explicit TFrameNCheckBox(QWidget* parent = nullptr);

  std::string GetTitreMessage() const { return TexteDe(0); }
  std::string GetTexteMessage() const { return TexteDe(1); }
  std::string GetTitreQuestion() const { return TexteDe(2); }
  std::string GetTexteQuestion() const { return TexteDe(3); }
  void SetTitreMessage(std::string_view texte) { Ecrire(0, texte); }
  void SetTexteMessage(std::string_view texte) { Ecrire(1, texte); }
  void SetTitreQuestion(std::string_view texte) { Ecrire(2, texte); }
  void SetTexteQuestion(std::string_view texte) { Ecrire(3, texte); }
  std::string GetTexteCheckBoxBas() const { return DepuisQt(FCheckBoxBas->text()); }
  void SetTexteCheckBoxBas(std::string_view texte);
  bool GetCheckBoxBasChecked() const { return FCheckBoxBas->GetChecked(); }
  void SetCheckBoxBasChecked(bool coche) { FCheckBoxBas->SetChecked(coche); }

  int GetHauteurMin() const { return FHauteurMin; }
  int GetHauteurMax() const { return FHauteurMax; }
  int GetLargeur() const { return FLargeur; }
  void SetHauteurMin(int hauteur) { Changer(FHauteurMin, hauteur); }
  void SetHauteurMax(int hauteur) { Changer(FHauteurMax, hauteur); }
  void SetLargeur(int largeur) { Changer(FLargeur, largeur); }

  void AjouterUneCheckBox(std::string_view texte, OptionsChoix options = {});
  void AjouterUnRadioButton(std::string_view texte, OptionsChoix options = {});
  void AjouterUnBouton(std::string_view titre, OptionsChoix options = {});
  void SupprimerChoix(std::string_view nom);  // whatever its kind
  // Null when there is none of that name and class.
  template <typename Controle = TQoCustomCBRB>
  Controle* Choix(std::string_view nom) const {
    return dynamic_cast<Controle*>(ControleDe(nom));
  }
  // Without a choice of that name that has the property, these answer false, 0 or nothing, and change nothing.
  bool GetCheckBoxChecked(std::string_view nom) const;
  void SetCheckBoxChecked(std::string_view nom, bool coche);
  bool GetCheckBoxEnabled(std::string_view nom) const;
  void SetCheckBoxEnabled(std::string_view nom, bool actif);
  int GetRadioButtonGroupe(std::string_view nom) const;
  void SetRadioButtonGroupe(std::string_view nom, int groupe);
  TNotifyEvent GetCheckBoxOnClick(std::string_view nom) const;
  void SetCheckBoxOnClick(std::string_view nom, TNotifyEvent surClic);

  int GetNbCheckBox() const;                       // of the choices that are not hidden
  std::string GetNomCheckBox(int position) const;  // among those, from 1; empty beyond

 protected:
  void wheelEvent(QWheelEvent* evenement) override;

 private:
  struct UnChoix {
    std::string nom;
    int niveau;
    QAbstractButton* controle;
  };
  std::string TexteDe(std::size_t rang) const;
  void Ecrire(std::size_t rang, std::string_view texte);
  void Changer(int& mesure, int valeur);
  QAbstractButton* ControleDe(std::string_view nom) const;
  template <typename Case>
  void AjouterCase(std::string_view texte, OptionsChoix options);
  void AjouterChoix(QAbstractButton* controle, const OptionsChoix& options);
  int Placer(int largeur);  // answers the height that all of it takes
  void DisposerCadre();
  void Montrer(const QWidget* controle);

  QWidget* FPanelMessages;
  std::array<QLabel*, 4> FLabels;
  std::vector<UnChoix> FListeBoutonChoix;
  TQoSkinCheckBox* FCheckBoxBas;
  TQobsSkinScrollBar* FScrollBar;
  int FLargeur = 418;
  int FHauteurMin = 118;
  int FHauteurMax = 418;
  QObject FLiens;  // ends its connection before the members go: a choice that is destroyed passes its focus on
};
