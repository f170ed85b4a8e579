/*
 * Measures and paints the entries of skinned menus from a set of colours, sizes and optional
 * callbacks. De finds the appearance that applies to a menu, and MesurerElement and the two
 * drawing methods then work from it. Police settles the font for both measuring and drawing, so
 * that the room reserved fits what is painted. Titles are disabled actions carrying a property,
 * recognised again when they are drawn.
 */
#include "controles/peau/apparence_menu.h"

#include <QMenu>
#include <QStyleOption>

#include "controles/peau/traits.h"
#include "controles/socle/arrondi.h"

namespace {

constexpr char kProprieteTitre[] = "titre";
constexpr int kCoteMarque = 16;

// A disabled entry can be under the pointer too, but it is not shown as chosen; this covers
// titles, which are disabled.
bool EstChoisi(const QStyleOptionMenuItem& element) {
  return element.state.testFlag(QStyle::State_Selected) && element.state.testFlag(QStyle::State_Enabled);
}

}  // namespace

ApparenceMenu ApparenceMenu::DuSkin() {
  return {.MenuItemHeight = 26,
          .SeparatorHeight = 9,
          .BarWidth = 22,
          .Degrade = false,
          .BarColor = clWhite,
          .Color = clWhite,
          .SeparatorColor = cl3DLight,
          .CheckedColor = cl3DLight,
          .SelectedBorderColor = clHighlight,
          .SelectedColor = clHighlight};
}

const ApparenceMenu& ApparenceMenu::De(const QWidget* menu) {
  // A submenu without an appearance of its own takes that of the nearest parent menu. The walk
  // ends at the first widget that is not a menu, and null ends it at once; the shared default then
  // answers.
  for (; dynamic_cast<const QMenu*>(menu); menu = menu->parentWidget()) {
    if (const auto* apparence = dynamic_cast<const ApparenceMenu*>(menu)) return *apparence;
  }
  static const ApparenceMenu duSkin = DuSkin();
  return duSkin;
}

void ApparenceMenu::MarquerCommeTitre(QAction& element) {
  element.setEnabled(false);
  element.setProperty(kProprieteTitre, true);
}

// An action without the property gives an invalid value, which reads as false.
bool ApparenceMenu::EstUnTitre(const QAction& element) { return element.property(kProprieteTitre).toBool(); }

int ApparenceMenu::LargeurBarre(const QStyleOptionMenuItem& element) const {
  // A mark needs its 16 pixels and 6 around them: a bar of 10 widens to 22 when the menu has marks
  // or icons, while one of 22 stays.
  return element.menuHasCheckableItems || element.maxIconWidth > 0 ? std::max(BarWidth, kCoteMarque + 6) : BarWidth;
}

TFont ApparenceMenu::Police(const QStyleOptionMenuItem& element, const QAction* action) const {
  // A title returns before the disabled test, which would otherwise grey it. After that, disabled
  // wins over chosen, and chosen over the caller's colour.
  if (action && EstUnTitre(*action)) return FontMenuTitre;
  TFont police = UseSystemFont ? DepuisQt(element.font, FontColor) : TFont{FontName, FontSize, FontColor};
  if (!element.state.testFlag(QStyle::State_Enabled)) {
    police.Color = clGray;
  } else if (EstChoisi(element)) {
    police.Color = SelectedFontColor;
  } else if (action && OnCustomFontColorNonSelected) {
    police.Color = OnCustomFontColorNonSelected(*action);
  }
  // The caller's style takes the place of the default item's bold; either one is added to the
  // style the font already has.
  if (action && OnCustomStyleColorNonSelected) {
    police.Style |= OnCustomStyleColorNonSelected(*action);
  } else if (element.menuItemType == QStyleOptionMenuItem::DefaultItem) {
    police.Style |= kGras;
  }
  return police;
}

// Qt adds the width of the shortcuts.
QSize ApparenceMenu::MesurerElement(const QStyleOptionMenuItem& element) const {
  if (element.menuItemType == QStyleOptionMenuItem::Separator) return {BarWidth, SeparatorHeight};
  TFont police = Police(element, nullptr);
  // No action is known here, so the callbacks do not take part, and every entry is measured in
  // bold. A text 80 wide with a bar of 22 gives 80 + 22 + 36 = 138.
  police.Style |= kGras;  // which titles and the default item are
  const int texte = QFontMetrics(EnQt(police)).horizontalAdvance(element.text.section('\t', 0, 0));
  return {texte + LargeurBarre(element) + 36, MenuItemHeight};
}

void ApparenceMenu::DessinerFond(QPainter& peintre, const QStyleOption& menu) const {
  QLinearGradient fond(0, 0, menu.rect.width(), 0);
  fond.setColorAt(0, EnQt(Color, menu.palette));
  fond.setColorAt(1, EnQt(Degrade ? EndGradientColor : Color, menu.palette));
  // The mask of the window, when it has one, makes the outer edge of the outline.
  const bool arrondi = FlatMenu && this != &De(nullptr);
  // The interior is one pixel smaller on each side, so the colour filled over the whole rectangle
  // first remains as the outline. Corners are rounded only for a flat menu with its own
  // appearance, not for the shared default.
  const QPainterPath interieur =
      TQoCustomArrondi::CalculerRegion(menu.rect.adjusted(1, 1, -1, -1), kCoinsMaison, arrondi ? RayonCourbure : 0);
  peintre.save();
  peintre.fillRect(menu.rect, menu.palette.mid());
  peintre.setRenderHint(QPainter::Antialiasing);
  peintre.fillPath(interieur, fond);
  if (!Degrade && BarColor != Color) {
    // The clip limits the colour to the strip of the bar, while filling the same path keeps its
    // corners. visualRect puts the strip on the right in a right-to-left menu.
    peintre.setClipRect(QStyle::visualRect(menu.direction, menu.rect, {0, 0, BarWidth + 5, menu.rect.height()}));
    peintre.fillPath(interieur, EnQt(BarColor, menu.palette));
  }
  peintre.restore();
}

void ApparenceMenu::DessinerElement(QPainter& peintre, const QStyleOptionMenuItem& element, const QWidget* menu) const {
  const auto couleur = [&](TColor c) { return EnQt(c, menu ? menu->palette() : element.palette); };
  // The rectangles below are computed for left to right and pass through here to be mirrored when
  // needed.
  const auto place = [&](const QRect& rect) { return QStyle::visualRect(element.direction, element.rect, rect); };
  const QRect& rect = element.rect;
  const int barre = LargeurBarre(element);
  if (element.menuItemType == QStyleOptionMenuItem::Separator) {
    // With a width of 200 and a bar of 22, the line starts at 26 and is 172 long, which leaves 2
    // pixels at its end.
    const QRect ligne(rect.x() + barre + 4, rect.center().y(), rect.width() - barre - 6, 1);
    return peintre.fillRect(place(ligne), couleur(SeparatorColor));
  }
  const auto* liste = dynamic_cast<const QMenu*>(menu);
  // The style option does not carry its action, so it is looked up at the centre of the entry.
  // Without a QMenu it stays null, and the entry is drawn without callbacks.
  const QAction* action = liste ? liste->actionAt(rect.center()) : nullptr;
  if (EstChoisi(element)) DessinerBoite(peintre, rect, couleur(SelectedColor), couleur(SelectedBorderColor));

  const TFont police = Police(element, action);
  // A tab separates the label from the shortcut. A caller's text replaces only the label; the
  // shortcut still comes from the option.
  const QString texte = action && OnCustomText ? EnQt(OnCustomText(*action)) : element.text.section('\t', 0, 0);
  const QRect zone = place(rect.adjusted(barre + 4, 0, -12, 0));
  constexpr int kLigne = int{Qt::AlignVCenter} | Qt::TextSingleLine;
  peintre.save();
  peintre.setFont(EnQt(police));
  peintre.setPen(couleur(police.Color));
  if (action && EstUnTitre(*action)) {
    // Titles are drawn without mnemonics, so the & would show if it were left in.
    peintre.drawText(zone, kLigne | Qt::AlignHCenter, QString(texte).remove('&'));
  } else {
    peintre.drawText(zone, kLigne | Qt::AlignLeft | Qt::TextShowMnemonic, texte);
    peintre.drawText(zone, kLigne | Qt::AlignRight, element.text.section('\t', 1));
    DessinerMarque(peintre, element, place({rect.x() + 4, rect.center().y() - 7, kCoteMarque, kCoteMarque}));
  }
  if (element.menuItemType == QStyleOptionMenuItem::SubMenu) {
    // The arrow takes the colour of the text from the pen, so it follows the chosen and disabled
    // states.
    DessinerChevron(peintre, QRectF(place(rect.adjusted(rect.width() - 20, 0, 0, 0))).center(),
                    element.direction == Qt::LeftToRight ? Qt::RightArrow : Qt::LeftArrow, peintre.pen().color());
  }
  peintre.restore();
}

void ApparenceMenu::DessinerMarque(QPainter& peintre, const QStyleOptionMenuItem& element, const QRect& place) const {
  if (element.icon.isNull()) {
    if (element.checked) DessinerCoche(peintre, place.adjusted(2, 2, -2, -2), peintre.pen().color());
    return;
  }
  // An icon leaves no room for a check mark, so a checked entry gets a box 2 pixels larger on each
  // side, painted first to lie behind the icon.
  if (element.checked) {
    DessinerBoite(peintre, place.adjusted(-2, -2, 2, 2), EnQt(CheckedColor, element.palette), Qt::transparent);
  }
  const bool actif = element.state.testFlag(QStyle::State_Enabled);
  element.icon.paint(&peintre, place, Qt::AlignCenter, actif ? QIcon::Normal : QIcon::Disabled);
}
