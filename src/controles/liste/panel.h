// Only the product's other programs use it.
#pragma once

#include <QWidget>
#include <optional>
#include <string>

#include "controles/liste/types_liste.h"
#include "controles/socle/conversions.h"
#include "controles/socle/evenement.h"

enum class TBevelCut : std::uint8_t { bvNone, bvLowered, bvRaised, bvSpace };

// From the outside in.
struct BordDePanel {
  TBorderStyle BorderStyle = TBorderStyle::bsNone;
  TBevelCut BevelOuter = TBevelCut::bvRaised;
  int BorderWidth = 0;
  TBevelCut BevelInner = TBevelCut::bvNone;
  int BevelWidth = 1;
  TColor BevelOuterLightColor = clWhite;
  TColor BevelOuterShadowColor = clBtnShadow;
  TColor BevelInnerLightColor = clWhite;
  TColor BevelInnerShadowColor = clBtnShadow;
};

// A container with bevels; a layout keeps its children inside them. Call `update` after changing a colour.
class TKrTPanel : public QWidget {
 public:
  explicit TKrTPanel(QWidget* parent = nullptr);

  TColor Color = clBtnFace;
  std::optional<TColor> DisabledColor = clBtnFace;  // nothing: Color
  Qt::AlignmentFlag Alignment = Qt::AlignHCenter;
  bool AvecEtCommercial = false;  // "&" shows, and underlines nothing
  bool Locked = false;            // the owner's
  TNotifyEvent OnPreResize;       // before and after the children are laid out
  TNotifyEvent OnPostResize;

  const BordDePanel& GetBord() const { return FBord; }
  void SetBord(const BordDePanel& bord);
  int LargeurBord() const;
  const std::string& GetCaption() const { return FCaption; }
  void SetCaption(std::string texte);
  QSize GetParam() const { return FParam; }
  void SetParam(QSize param);  // also of the panels in it
  void InvalidateChilds();

 protected:
  virtual void DoPreResize() { Declencher(OnPreResize); }
  virtual void DoPostResize() { Declencher(OnPostResize); }
  void resizeEvent(QResizeEvent* evenement) override;
  void changeEvent(QEvent* evenement) override;
  void paintEvent(QPaintEvent* evenement) override;

 private:
  BordDePanel FBord;
  std::string FCaption;
  QSize FParam{1, 1};
};
