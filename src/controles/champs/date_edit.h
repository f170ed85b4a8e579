#pragma once

#include <optional>

#include "controles/champs/calendrier.h"
#include "controles/champs/edits.h"

// A date, typed or picked in a calendar (the button, F4, Alt+Down). What cannot become an allowed day is not taken.
class TQobsSkinDateEdit : public TQobsSkinMaskEdit {
 public:
  explicit TQobsSkinDateEdit(QWidget* parent = nullptr);

  std::optional<TDateTime> GetDate() const;  // nothing while it is incomplete
  void SetDate(TDateTime date);
  void InitDate(TDateTime date);  // tells nobody
  TNotifyEvent OnDateChange;      // it holds another whole date

  const DatesPermises& GetDatesPermises() const { return FCalendrier->GetDatesPermises(); }
  void SetDatesPermises(DatesPermises permises) { FCalendrier->SetDatesPermises(std::move(permises)); }
  TQobsSkinPopupMonthCalendar& Calendrier() { return *FCalendrier; }
  void DropDown();

 protected:
  void paintEvent(QPaintEvent* evenement) override;
  void mousePressEvent(QMouseEvent* evenement) override;
  void mouseMoveEvent(QMouseEvent* evenement) override;
  void keyPressEvent(QKeyEvent* evenement) override;

 private:
  QRect Bouton() const;
  void ControlerFrappe();
  void NoterTexte();

  TQobsSkinPopupMonthCalendar* FCalendrier;
  QString FTexteAccepte;
  std::optional<TDateTime> FDerniereDate;
};
