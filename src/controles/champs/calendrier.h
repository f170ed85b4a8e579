#pragma once

#include "controles/champs/dates_permises.h"
#include "controles/socle/arrondi.h"
#include "controles/socle/evenement.h"
#include "controles/socle/skinnable.h"

class TQobsSkinComboBox;
class TQobsSkinSpinEdit;
class TQoPanelArrondi;

// One month, under a list of months and a year. The arrow keys move the day, Enter and Space choose it.
class TQobsSkinMonthCalendar : public ChampAvecSkin<QWidget> {
 public:
  explicit TQobsSkinMonthCalendar(QWidget* parent = nullptr);

  TDateTime GetDate() const { return FDate; }  // today at first
  void SetDate(TDateTime date);                // within the bounds
  const DatesPermises& GetDatesPermises() const { return FPermises; }
  void SetDatesPermises(DatesPermises permises);
  TbsDaysOfWeek FirstDayOfWeek = TbsDaysOfWeek::Mon;

  TNotifyEvent OnClick;        // the user has gone to another month or year
  TNotifyEvent OnNumberClick;  // he has chosen a day

  QRect CaseDuJour(int jour) const;
  int JourSousPoint(QPoint point) const;  // 0 when there is none
  QSize sizeHint() const override { return {238, 236}; }

 protected:
  void paintEvent(QPaintEvent* evenement) override;
  void resizeEvent(QResizeEvent* evenement) override;
  void mouseReleaseEvent(QMouseEvent* evenement) override;
  void keyPressEvent(QKeyEvent* evenement) override;

 private:
  void Aller(int annee, int mois);
  void Choisir(TDateTime date);
  void RemplirListeMois();
  QRect Case(int rang) const;  // the first seven hold the names of the days
  void DessinerJour(QPainter& peintre, int jour) const;

  TQoPanelArrondi* FPanel;
  TQobsSkinComboBox* FComboMonth;
  TQobsSkinSpinEdit* FSpinYear;
  DatesPermises FPermises;
  TDateTime FDate;
};

// The drop-down of a date field. A click elsewhere, or Escape, hides it.
class TQobsSkinPopupMonthCalendar : public AvecArrondi<TQobsSkinMonthCalendar> {
 public:
  explicit TQobsSkinPopupMonthCalendar(QWidget* champ);
  void Derouler();  // under the field, or above when there is no room

 protected:
  void paintEvent(QPaintEvent* evenement) override;
};
