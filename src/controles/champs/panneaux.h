#pragma once

#include <QFrame>
#include <QProgressBar>
#include <QScrollArea>
#include <QScrollBar>
#include <optional>

#include "controles/socle/conversions.h"
#include "controles/socle/evenement.h"
#include "controles/socle/skinnable.h"

class QLabel;

// The plain controls of the skin: scroll bar, gauge, panels, scroll box, label.

class TQobsSkinScrollBar : public ChampAvecSkin<QScrollBar> {
 public:
  explicit TQobsSkinScrollBar(Qt::Orientation sens, QWidget* parent = nullptr);
  TNotifyEvent OnChange;  // of its value
};

class TQobsSkinGauge : public ChampAvecSkin<QProgressBar> {
 public:
  explicit TQobsSkinGauge(QWidget* parent = nullptr);

  void InitialiserLimites(int minimum, int maximum, int valeur);  // each is brought within those before it
  bool Infinie = false;  // it shows no value, only a piece that has moved at each paint
  TColor GetQoCouleur() const { return DepuisQt(palette().highlight().color()); }
  void SetQoCouleur(TColor couleur);  // in place of the skin's

 protected:
  void AppliquerSkin(TQobsSkinData&) override;
  void initStyleOption(QStyleOptionProgressBar* option) const override;

 private:
  std::optional<TColor> FCouleur;
};

class TQobsSkinPanel : public ChampAvecSkin<QFrame> {
 public:
  explicit TQobsSkinPanel(QWidget* parent = nullptr);
};

enum class EnumTypeEdition { TE_CHAINE, TE_DUREE };

class TQobsSkinPanelEdit : public TQobsSkinPanel {
 public:
  explicit TQobsSkinPanelEdit(QWidget* parent = nullptr);
  TRect ClientRectEdit(EnumTypeEdition type) const;  // where an entry field goes
};

class TQobsSkinScrollBox : public ChampAvecSkin<QScrollArea> {
 public:
  explicit TQobsSkinScrollBox(QWidget* parent = nullptr);
};

// A label that its parent owns. Never rich text: names come from outside.
QLabel* Etiquette(std::string_view texte, QWidget* parent = nullptr);
