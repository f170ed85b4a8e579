/*
 * Declares a common base that owns the state, colours, measuring and painting of a mark with a
 * caption, and leaves to its derived classes what a click does, whom a change concerns and how the
 * mark looks. Setters and clicks end in SignalerChangement, while the Initialiser methods store
 * the state silently. The skinned classes add a frame size and take colours, and possibly a font,
 * from the skin.
 */
#pragma once

#include <QAbstractButton>
#include <optional>

#include "controles/peau/skin_data.h"
#include "controles/socle/evenement.h"
#include "controles/socle/skinnable.h"

enum class TCheckBoxState { cbUnchecked, cbChecked, cbGrayed };

// What check boxes and radio buttons share: a mark, then a caption that may wrap.
class TQoCustomCBRB : public QAbstractButton {
 public:
  TNotifyEvent OnClick;  // after a click or a setter has changed it; never after Initialiser...

  TCheckBoxState GetState() const { return FState; }
  bool GetChecked() const { return FState == TCheckBoxState::cbChecked; }
  void SetState(TCheckBoxState etat);
  void SetChecked(bool coche);
  void InitialiserEtat(TCheckBoxState etat);
  void InitialiserChecked(bool coche);
  // Concerns clicks on a check box only: SetState accepts cbGrayed regardless.
  bool AllowGrayed = false;

  void SetCaption(std::string_view caption);
  void SetAutoSize(bool automatique);  // its size follows its caption; in a layout it always does
  void SetWordWrap(bool retour);

  struct Couleurs {
    TColor CouleurCoche = kJeuxCouleurs[0].CouleurFoncee;
    TColor CouleurCadre = kJeuxCouleurs[0].CouleurMoyen1;
    // Also the colour of the tick, which is drawn on a frame filled with CouleurCoche.
    TColor CouleurFondcadre = clWhite;
    // Replaces the colours of frame, mark and caption while the button is disabled.
    TColor CouleurInactive = kJeuxCouleurs[0].CouleurMoyen1;
    TColor CouleurClick = kJeuxCouleurs[0].CouleurMoyen1;  // inside the frame, while it is pressed
    std::optional<TColor> Color;                           // nothing: its parent shows through
  };
  const Couleurs& GetCouleurs() const { return FCouleurs; }
  void SetCouleurs(const Couleurs& couleurs);

  QSize sizeHint() const override;
  int heightForWidth(int largeur) const override;

 protected:
  TQoCustomCBRB(QWidget* parent, QSize cadre, QSize coche);
  virtual void Basculer() = 0;
  // Called once the new state is stored, so GetChecked already gives the new value.
  virtual void SignalerChangement() = 0;
  virtual bool BasculeAuClavier() const = 0;
  // Must cover at least the FCadre.width() + 8 where paintEvent starts the caption, or the
  // measured width would cut it.
  virtual int LargeurHorsTexte() const = 0;
  // Both rectangles arrive already mirrored for the layout direction.
  virtual void DessinerMarque(QPainter& peintre, const QRect& cadre, const QRect& coche) const = 0;
  QColor CouleurSelonEtat(TColor active) const;
  QColor CouleurInterieur() const;
  void PrendreSkin(TQobsSkinData& skinData, std::optional<EnumModeleFont> police);
  void Retailler();

  bool event(QEvent* evenement) override;
  void paintEvent(QPaintEvent* evenement) override;
  void changeEvent(QEvent* evenement) override;
  void keyPressEvent(QKeyEvent* evenement) override;
  // Replaces Qt's own toggle, which knows two states only.
  void nextCheckState() final { Basculer(); }
  void checkStateSet() final;

  // Protected so that a derived constructor can set them before the caption is measured.
  QSize FCadre;
  QSize FCoche;

 private:
  QSize TailleTexte(int largeur) const;

  // The reference for the state: Qt's flag cannot tell grayed from unchecked.
  TCheckBoxState FState = TCheckBoxState::cbUnchecked;
  Couleurs FCouleurs;
  bool FAutoSize = true;
  bool FWordWrap = false;
};

class TQoCustomCheckBox : public TQoCustomCBRB {
 public:
  explicit TQoCustomCheckBox(QWidget* parent = nullptr, std::string_view caption = {});

  // The tick never outgrows the frame: the other one gives way.
  QSize TailleCadre() const { return FCadre; }
  QSize TailleCoche() const { return FCoche; }
  void SetHauteurCadre(int hauteur);
  void SetLargeurCadre(int largeur);
  void SetHauteurCoche(int hauteur);
  void SetLargeurCoche(int largeur);

 protected:
  void Basculer() override;
  void SignalerChangement() override { Declencher(OnClick); }
  bool BasculeAuClavier() const override { return true; }
  // With a caption, 8 pixels before it and 6 after, which leaves room for the focus frame; without
  // one, a pixel on either side of the mark.
  int LargeurHorsTexte() const override { return FCadre.width() + (text().isEmpty() ? 2 : 14); }
  void DessinerMarque(QPainter& peintre, const QRect& cadre, const QRect& coche) const override;
};
using TQoCheckBox = TQoCustomCheckBox;

// Of those with one parent and one GroupeIndex only one is checked; the arrow keys go through them.
class TQoCustomRadioButton : public TQoCustomCBRB {
 public:
  explicit TQoCustomRadioButton(QWidget* parent = nullptr, std::string_view caption = {});

  // Read when a button becomes checked or an arrow key is pressed; changing it unchecks nothing by
  // itself.
  int GroupeIndex = 0;
  int GetDiametreBouton() const { return FCadre.width(); }
  int GetDiametreCoche() const { return FCoche.width(); }
  void SetDiametreBouton(int diametre);
  void SetDiametreCoche(int diametre);

 protected:
  // A click on the checked button does nothing, as SetChecked sees no change: a click never
  // unchecks.
  void Basculer() override { SetChecked(true); }
  void SignalerChangement() override;
  // Space and Enter are left to the parent; from the keyboard, the arrow keys check a button.
  bool BasculeAuClavier() const override { return false; }
  int LargeurHorsTexte() const override { return FCadre.width() + 12; }
  void DessinerMarque(QPainter& peintre, const QRect& cadre, const QRect& coche) const override;
  void keyPressEvent(QKeyEvent* evenement) override;
};

class TQoSkinCheckBox : public AvecSkin<TQoCustomCheckBox> {
 public:
  explicit TQoSkinCheckBox(QWidget* parent = nullptr, std::string_view caption = {});

 protected:
  void AppliquerSkin(TQobsSkinData& skinData) override;
};

class TQoSkinRadioButton : public AvecSkin<TQoCustomRadioButton> {
 public:
  explicit TQoSkinRadioButton(QWidget* parent = nullptr, std::string_view caption = {});

 protected:
  void AppliquerSkin(TQobsSkinData& skinData) override;
};
