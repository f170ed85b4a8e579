/*
 * Declares the hint windows, from a plain rectangle to a balloon with a pointer. The base class
 * runs the whole showing and painting, and the derived ones replace only the measure, the place,
 * the outline, the background or the way the text is written. A hint must be measured before it is
 * activated.
 */
#pragma once

#include <QWidget>
#include <string>

#include "controles/bulles/placement.h"

class TCanvas;

struct TQoHintProprietes {
  bool SensibleClavier = true;  // a key closes the hint, as a click does
};

// Holds references only, so it is made for the call and must not be kept.
struct TQoHintData {
  const TQoHintProprietes& Proprietes;
  const QWidget& HintControl;
};

// The plain hint, a rectangle. None is ever animated.
class TQoHint : public QWidget {
 public:
  TQoHint();

  // Gives the size of the whole window, margins included; the rounded classes also store their
  // radius here.
  virtual QSize CalcHintRect(int largeurMax, const std::string& hint);
  void ActivateHintData(const QRect& rect, std::string hint, const TQoHintData& data);  // shows it, near that place
  bool IsHintMsg(const QEvent& evenement) const;                                        // one that closes it
  const std::string& Caption() const { return FCaption; }

 protected:
  // Runs before the outline is asked for, so an override may settle what the outline depends on.
  virtual QRect Placer(const QRect& rect, const QWidget& controle);
  virtual QPainterPath Forme() const;
  virtual QColor Fond() const { return palette().toolTipBase().color(); }
  virtual void DessinerTexte(TCanvas& canvas) const;
  void EcrireDans(TCanvas& canvas, const QRect& corps, Qt::AlignmentFlag alignement) const;
  void paintEvent(QPaintEvent* evenement) override;

  // Stays 0 for square corners.
  int FRayonCourbure = 0;

 private:
  std::string FCaption;
  TQoHintProprietes FHintProprietes;
};

class TQoHintArrondi : public TQoHint {
 public:
  QSize CalcHintRect(int largeurMax, const std::string& hint) override;

 protected:
  void DessinerTexte(TCanvas& canvas) const override { EcrireDans(canvas, rect(), Qt::AlignHCenter); }
};

class TQoHintArrondiBlanc : public TQoHintArrondi {
 protected:
  QColor Fond() const override { return Qt::white; }
};

// A balloon that points at its control.
class TQoHintBulle : public TQoHintArrondi {
 public:
  QSize CalcHintRect(int largeurMax, const std::string& hint) override;
  TypePositionPointe PositionPointe() const { return FPositionPointe; }

 protected:
  QRect Placer(const QRect& rect, const QWidget& controle) override;
  QPainterPath Forme() const override;
  void DessinerTexte(TCanvas& canvas) const override;

 private:
  // Set anew each time the hint is placed.
  TypePositionPointe FPositionPointe = TypePositionPointe::ppTopLeft;
};
