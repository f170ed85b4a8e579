#pragma once

#include <functional>
#include <string>

#include "controles/socle/conversions.h"

class QAction;
class QPainter;
class QStyleOption;
class QStyleOptionMenuItem;

// How the style draws a menu and its sub-menus: a bar at the side for ticks and pictures, then the captions.
struct ApparenceMenu {
  int MenuItemHeight = 21;
  int SeparatorHeight = 21;
  int BarWidth = 20;
  int RayonCourbure = 8;
  bool FlatMenu = true;  // with rounded corners, but for the one where it opens
  bool Degrade = true;   // from Color to EndGradientColor, over the bar too

  TColor BarColor = clBtnFace;
  TColor Color = clGreen;
  TColor EndGradientColor = clBlack;
  TColor SeparatorColor = clBlue;
  TColor CheckedColor = clBlack;  // behind the picture of a checked item
  TColor SelectedBorderColor = clFuchsia;
  TColor SelectedColor = clRed;
  TColor SelectedFontColor = clWhite;
  TColor FontColor = clBlack;
  TColor BorderColor = 0x00FFFF;

  bool UseSystemFont = true;
  std::string FontName = "Arial";
  int FontSize = 9;
  TFont FontMenuTitre{.Style = kGras};

  std::function<std::string(const QAction&)> OnCustomText;
  std::function<TColor(const QAction&)> OnCustomFontColorNonSelected;
  std::function<TFontStyles(const QAction&)> OnCustomStyleColorNonSelected;

  static ApparenceMenu DuSkin();  // flat and white, in the colours of the palette
  // That of the menu or of the one that it hangs from, when this is an ApparenceMenu; else that of the skin.
  static const ApparenceMenu& De(const QWidget* menu);

  static void MarquerCommeTitre(QAction& element);
  static bool EstUnTitre(const QAction& element);

  QSize MesurerElement(const QStyleOptionMenuItem& element) const;
  void DessinerElement(QPainter& peintre, const QStyleOptionMenuItem& element, const QWidget* menu) const;
  void DessinerFond(QPainter& peintre, const QStyleOption& menu) const;

 private:
  int LargeurBarre(const QStyleOptionMenuItem& element) const;
  TFont Police(const QStyleOptionMenuItem& element, const QAction* action) const;
  void DessinerMarque(QPainter& peintre, const QStyleOptionMenuItem& element, const QRect& place) const;
};
