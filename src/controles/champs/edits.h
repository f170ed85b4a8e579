#pragma once

#include <QLineEdit>
#include <QSpinBox>
#include <optional>

#include "controles/socle/conversions.h"
#include "controles/socle/evenement.h"
#include "controles/socle/skinnable.h"

// What all fields of one line share. A text from elsewhere becomes one line of what shows: the cell of a spreadsheet is
// pasted with an end of line, and a code from an e-mail with a no-break blank, which would make it another one.
class ChampDUneLigne : public QLineEdit {
 public:
  explicit ChampDUneLigne(QWidget* parent = nullptr);

 protected:
  void contextMenuEvent(QContextMenuEvent* evenement) override;

 private:
  void RamenerAUneLigne();
};

class TQobsSkinEdit : public ChampAvecSkin<ChampDUneLigne> {
 public:
  explicit TQobsSkinEdit(QWidget* parent = nullptr);

  std::string GetText() const { return DepuisQt(text()); }
  void SetText(std::string_view texte) { setText(EnQt(texte)); }
  TNotifyEvent OnChange;  // by the user or by SetText
  TNotifyEvent OnExit;    // the user has left it for another control; a menu or another window does not count

 protected:
  virtual void Quitter() {}  // before OnExit
  void focusOutEvent(QFocusEvent* evenement) override;
};

class TQobsSkinMaskEdit : public TQobsSkinEdit {
 public:
  explicit TQobsSkinMaskEdit(QWidget* parent = nullptr, std::string_view masque = {});  // as `setInputMask` reads it
};

class TQobsSkinPasswordEdit : public TQobsSkinEdit {
 public:
  explicit TQobsSkinPasswordEdit(QWidget* parent = nullptr);
};

class TQobsSkinNumericEdit : public TQobsSkinEdit {
 public:
  explicit TQobsSkinNumericEdit(QWidget* parent = nullptr);

  int Decimal = 0;  // digits after the comma
  double MinValue = 0;
  double MaxValue = 0;      // equal to the minimum: no bounds
  double GetValue() const;  // within the bounds; the last one while the text is no number
  void SetValue(double valeur);
  TNotifyEvent OnAutoCorrectionMinMax;  // the field is left with a number beyond them, which is corrected next

 protected:
  void Quitter() override;
  void keyPressEvent(QKeyEvent* evenement) override;

 private:
  double NombreSaisi() const;
  double Borner(double valeur) const;

  double FValue = 0;
};

class TQobsSkinSpinEdit : public ChampAvecSkin<QSpinBox> {
 public:
  explicit TQobsSkinSpinEdit(QWidget* parent = nullptr);
  TNotifyEvent OnChange;

 protected:
  void contextMenuEvent(QContextMenuEvent* evenement) override;
};
