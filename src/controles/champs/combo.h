#pragma once

#include <QComboBox>
#include <string_view>

#include "controles/socle/evenement.h"
#include "controles/socle/skinnable.h"

class TQobsSkinComboBox : public ChampAvecSkin<QComboBox> {
 public:
  explicit TQobsSkinComboBox(QWidget* parent = nullptr);

  TNotifyEvent OnChange;      // another item is selected, by the user or by the program
  TNotifyEvent OnClick;       // the user has chosen one, be it the same
  bool AutoListSize = false;  // the list is as wide as its items need

  void Clear() { clear(); }
  int FindItem(std::string_view texte) const;  // whatever the letter case; -1 when there is none
  int SelectItem(std::string_view texte);      // the same, and selects it
  // These three tell nobody. An added item is not selected.
  void InitClear();
  void InitAddStrComboBox(std::string_view texte, const QVariant& objet = {});
  void InitIndex(int position);

  void showPopup() override;

 protected:
  void wheelEvent(QWheelEvent* evenement) override;
};
