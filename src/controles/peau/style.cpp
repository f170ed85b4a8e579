/*
 * Gives Qt widgets flat faces with thin outlines, on top of the Fusion style. Each override of
 * Style switches on the element that Qt asks about, hands the ones it knows to the drawing
 * functions of the unnamed namespace or to ApparenceMenu, and leaves the others to QProxyStyle.
 * Colours come from the palette in the option, which PaletteDe can build from a colour set. Sizes,
 * rectangles and drawing have to agree: the margins added to a field are those its text area gives
 * up, and one function places the parts of a scroll bar both for Qt and for painting.
 */
#include "controles/peau/style.h"

#include <QAbstractItemView>
#include <QAbstractSpinBox>
#include <QComboBox>
#include <QMenu>
#include <QStyleOption>
#include <QStyledItemDelegate>
#include <chrono>
#include <cmath>

#include "controles/peau/apparence_menu.h"
#include "controles/peau/traits.h"
#include "controles/socle/conversions.h"

namespace {

constexpr int kLargeurFleche = 22;
constexpr int kMargeTexte = 5;

// All the flags passed must be set, not just one of them, so a combination can be tested in one
// call.
bool Est(const QStyleOption& option, QStyle::State etat) { return (option.state & etat) == etat; }
// A disabled widget under the mouse does not count as hovered.
bool EstSurvole(const QStyleOption& option) { return Est(option, QStyle::State_Enabled | QStyle::State_MouseOver); }
// The palette answers for its current colour group, so the option of a disabled widget gives the
// Disabled colours without a test here.
QColor Teinte(const QStyleOption& option, QPalette::ColorRole role) { return option.palette.color(role); }

// Both the face and CouleurTexteBouton ask this, which keeps light text on a dark face. A disabled
// default button is not filled.
bool EstPlein(const QStyleOptionButton& option) {
  return Est(option, QStyle::State_Enabled) &&
         (option.features.testFlag(QStyleOptionButton::DefaultButton) || Est(option, QStyle::State_On));
}

void DessinerBouton(QPainter& peintre, const QStyleOption& option) {
  // Null when the option belongs to another kind of control; the face is then drawn as that of a
  // plain button.
  const auto* bouton = qstyleoption_cast<const QStyleOptionButton*>(&option);
  const bool plein = bouton && EstPlein(*bouton);
  const bool focus = Est(option, QStyle::State_HasFocus);
  // Share of the second colour in the face; pressed wins over hovered. From a level of 255 towards
  // 215, hovering gives 255 - 40 * 0.45 = 237 and pressing gives 215.
  const double appui = Est(option, QStyle::State_Sunken) ? 1 : EstSurvole(option) ? 0.45 : 0;
  const QColor fond = plein ? Melange(Teinte(option, QPalette::Highlight), Teinte(option, QPalette::Shadow), appui)
                            : Melange(Teinte(option, QPalette::Button), Teinte(option, QPalette::Midlight), appui);
  const QColor contour = plein ? fond : Teinte(option, focus ? QPalette::Highlight : QPalette::Mid);
  DessinerBoite(peintre, option.rect, fond, contour, focus ? 2 : 1);
  // The outline of a filled button has the colour of its face, so the focus would not show without
  // this white ring two pixels further in.
  if (plein && focus) DessinerBoite(peintre, option.rect.adjusted(2, 2, -2, -2), Qt::transparent, Qt::white, 1, 2);
}

// Without `avecFond` only the outline is drawn, so that what is already painted inside stays
// visible. Focus takes precedence over hovering for the outline.
void DessinerChamp(QPainter& peintre, const QStyleOption& option, bool avecFond = true) {
  const bool focus = Est(option, QStyle::State_HasFocus);
  const QColor fond = Teinte(option, Est(option, QStyle::State_ReadOnly) ? QPalette::Window : QPalette::Base);
  const auto contour = focus ? QPalette::Highlight : EstSurvole(option) ? QPalette::Dark : QPalette::Mid;
  DessinerBoite(peintre, option.rect, avecFond ? fond : Qt::transparent, Teinte(option, contour), focus ? 2 : 1);
}

void DessinerIndicateur(QPainter& peintre, const QStyleOption& option, bool rond) {
  const QRectF rect = option.rect;
  // Anything that is not off is filled, which includes the partly checked state. That state ends
  // up at the last line, a bar six pixels long, since it is neither off nor on.
  const bool marque = !Est(option, QStyle::State_Off);
  const QColor fond = Teinte(option, marque ? QPalette::Highlight : QPalette::Base);
  DessinerBoite(peintre, rect, fond, marque ? fond : Teinte(option, QPalette::Dark), 1, rond ? rect.width() / 2 : 2.5);
  if (!marque) return;
  // The radius is larger than half the side on purpose: Qt limits it, and the result is a full
  // disc. An indicator 14 wide gets a dot of 6.
  if (rond) return DessinerBoite(peintre, rect.adjusted(4, 4, -4, -4), Qt::white, Qt::transparent, 1, rect.width());
  if (Est(option, QStyle::State_On)) return DessinerCoche(peintre, rect.adjusted(2, 2, -2, -2), Qt::white);
  DessinerLigneBrisee(peintre, {rect.center() - QPointF(3, 0), rect.center() + QPointF(3, 0)}, Qt::white);
}

void DessinerJauge(QPainter& peintre, const QStyleOptionProgressBar& option) {
  QRectF piste = option.rect;
  // Without text the track is a strip of 8 in the middle: a height of 20 gives 6 off the top and
  // the bottom. A bar lower than 8 keeps its full height.
  const double retrait = option.textVisible ? 0 : std::max(piste.height() - 8, 0.0) / 2;
  piste.adjust(0, retrait, 0, -retrait);
  DessinerBoite(peintre, piste, Teinte(option, QPalette::Midlight), Qt::transparent, 1, 4);
  if (option.minimum == 0 && option.maximum == 0) {  // endless: a piece that goes to and fro
    const double temps = std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
    // The sine takes `avant` from 0 to three quarters of the width, and the piece is the remaining
    // quarter. On a track of 200 it is 50 wide and its left edge runs from 0 to 150. The place
    // depends on the clock alone, so repainting more often makes it smoother but not faster.
    const double avant = piste.width() * 0.75 * (1 + std::sin(3 * temps)) / 2;
    piste.adjust(avant, 0, avant - piste.width() * 0.75, 0);
    return DessinerBoite(peintre, piste, Teinte(option, QPalette::Highlight), Qt::transparent, 1, 4);
  }
  // An empty gauge shows the bare track, and a range without extent must not reach the division
  // below.
  if (option.progress <= option.minimum || option.maximum <= option.minimum) return;
  // As a double it keeps the subtractions from overflowing an int and the division from losing its
  // fraction. With 50 in a range of 0 to 200, a track of 120 is filled over 30.
  const double minimum = option.minimum;
  piste.setWidth(piste.width() * (option.progress - minimum) / (option.maximum - minimum));
  DessinerBoite(peintre, piste, Teinte(option, QPalette::Highlight), Qt::transparent, 1, 4);
}

void DessinerOnglet(QPainter& peintre, const QStyleOption& option) {
  const QRectF rect = option.rect;
  const bool choisi = Est(option, QStyle::State_Selected);
  // A tab at rest draws nothing, so the background shows through. The others get just a bar along
  // the bottom: 68 long for a tab 80 wide.
  if (!choisi && !EstSurvole(option)) return;
  DessinerBoite(peintre, {rect.left() + 6, rect.bottom() - 3, rect.width() - 12, 3},
                Teinte(option, choisi ? QPalette::Highlight : QPalette::Mid), Qt::transparent, 1, 1.5);
}

void DessinerTitreDeMenu(QPainter& peintre, const QStyleOptionMenuItem& option) {
  if (Est(option, QStyle::State_Selected | QStyle::State_Enabled)) {
    DessinerBoite(peintre, option.rect.adjusted(0, 2, 0, -2), Teinte(option, QPalette::Midlight), Qt::transparent);
  }
  // The group is chosen from the state of this entry, whatever group is current in the palette, so
  // one disabled title can be pale in an enabled bar.
  peintre.setPen(option.palette.color(Est(option, QStyle::State_Enabled) ? QPalette::Active : QPalette::Disabled,
                                      QPalette::WindowText));
  peintre.drawText(option.rect, Qt::AlignCenter | Qt::TextShowMnemonic, option.text);
}

// No arrows: the whole length is the slider's.
QRect PartieAscenseur(const QStyleOptionSlider& option, QStyle::SubControl partie) {
  const bool horizontal = option.orientation == Qt::Horizontal;
  const int longueur = horizontal ? option.rect.width() : option.rect.height();
  // The sum is made in double because the whole range of an int would overflow. For values 0 to
  // 300 with a page of 100 it is 400.
  const double etendue = static_cast<double>(option.maximum) - option.minimum + option.pageStep;
  // The slider's share of the length is that of a page in the extent. On a bar of 400, the example
  // gives 100. It is at least 28, to remain easy to grab, but the bar's own length comes last as a
  // limit, so that the travel below is never negative.
  const int taille = std::min(std::max(etendue > 0 ? qRound(longueur * (option.pageStep / etendue)) : 0, 28), longueur);
  // The slider can only travel over what its own size leaves: position 150 of 300 puts it at 150
  // on a travel of 300.
  const int debut = QStyle::sliderPositionFromValue(option.minimum, option.maximum, option.sliderPosition,
                                                    longueur - taille, option.upsideDown);
  const auto tranche = [&](int de, int a) {
    const QRect rect =
        horizontal ? QRect(de, 0, a - de, option.rect.height()) : QRect(0, de, option.rect.width(), a - de);
    // Mirrors the slice in a right-to-left layout, where the first 100 pixels of a horizontal bar
    // of 400 become the last 100. A vertical slice spans the full width and stays in place.
    return QStyle::visualRect(option.direction, option.rect, rect);
  };
  // The page areas and the slider meet without a gap. In the example they cover 0 to 150, 150 to
  // 250 and 250 to 400.
  switch (partie) {
    case QStyle::SC_ScrollBarGroove:
      return tranche(0, longueur);
    case QStyle::SC_ScrollBarSubPage:
      return tranche(0, debut);
    case QStyle::SC_ScrollBarSlider:
      return tranche(debut, debut + taille);
    case QStyle::SC_ScrollBarAddPage:
      return tranche(debut + taille, longueur);
    // Any other part, the arrow buttons among them, gets an empty rectangle and so cannot be hit.
    default:
      return {};
  }
}

void DessinerAscenseur(QPainter& peintre, const QStyleOptionSlider& option) {
  peintre.fillRect(option.rect, Melange(Teinte(option, QPalette::Base), Teinte(option, QPalette::Window), 0.6));
  // With nothing to scroll, only the track is shown.
  if (option.maximum <= option.minimum) return;
  // Leaves about 6 pixels of thickness: a bar 12 across loses 3 on each side. Only the drawing
  // shrinks; the mouse can still grab the slider over the full thickness.
  const int marge = (std::min(option.rect.width(), option.rect.height()) - 6) / 2;
  const QMargins marges =
      option.orientation == Qt::Horizontal ? QMargins(2, marge, 2, marge) : QMargins(marge, 2, marge, 2);
  const bool vif = EstSurvole(option) || Est(option, QStyle::State_Sunken);
  DessinerBoite(peintre, PartieAscenseur(option, QStyle::SC_ScrollBarSlider) - marges,
                Teinte(option, vif ? QPalette::Highlight : QPalette::Mid), Qt::transparent);
}

}  // namespace

QPalette PaletteDe(const TJeuxCouleurs& jeu) {
  // `inactif` goes to the Disabled group of Qt. Its Inactive group, for windows without the focus,
  // gets `actif`, so a window keeps its colours when another comes to the front.
  struct Role {
    QPalette::ColorRole role;
    TColor actif;
    TColor inactif;
  };
  const Role roles[] = {
      {QPalette::Window, jeu.CouleurLight, jeu.CouleurLight},
      {QPalette::AlternateBase, jeu.CouleurLight, jeu.CouleurLight},
      {QPalette::Base, clWhite, jeu.CouleurLight},
      {QPalette::Button, clWhite, jeu.CouleurLight},
      {QPalette::Light, clWhite, clWhite},
      {QPalette::Midlight, jeu.CouleurLegere, jeu.CouleurLegere},
      {QPalette::Mid, jeu.CouleurMoyen1, jeu.CouleurLegere},
      {QPalette::Dark, jeu.CouleurMoyen2, jeu.CouleurClaire},
      {QPalette::Shadow, jeu.CouleurSombre, jeu.CouleurMoyen1},
      {QPalette::Highlight, jeu.CouleurFoncee, jeu.CouleurMoyen1},
      {QPalette::HighlightedText, clWhite, clWhite},
      {QPalette::Link, jeu.CouleurFoncee, jeu.CouleurMoyen1},
      {QPalette::WindowText, clBlack, jeu.CouleurMoyen1},
      {QPalette::Text, clBlack, jeu.CouleurMoyen1},
      {QPalette::ButtonText, clBlack, jeu.CouleurMoyen1},
      {QPalette::PlaceholderText, clGray, jeu.CouleurMoyen1},
      {QPalette::ToolTipBase, clWhite, clWhite},
      {QPalette::ToolTipText, clBlack, clBlack},
  };
  QPalette palette;
  for (const auto& [role, actif, inactif] : roles) {
    // This form sets the role in all groups at once, so the Disabled colour must follow it or it
    // would be overwritten.
    palette.setColor(role, EnQt(actif));
    palette.setColor(QPalette::Disabled, role, EnQt(inactif));
  }
  return palette;
}

QColor CouleurTexteBouton(const QStyleOptionButton& option) {
  return Teinte(option, EstPlein(option) ? QPalette::HighlightedText : QPalette::ButtonText);
}

Style::Style() : QProxyStyle("Fusion") {}

void Style::polish(QWidget* controle) {
  QProxyStyle::polish(controle);
  // A menu is a window of its own and would not otherwise inherit the font and palette of its
  // parent.
  if (dynamic_cast<QMenu*>(controle)) controle->setAttribute(Qt::WA_WindowPropagation);
  // The list's own delegate draws a menu, whose rows the style cannot size.
  if (auto* combo = dynamic_cast<QComboBox*>(controle)) combo->setItemDelegate(new QStyledItemDelegate(combo));
}

int Style::pixelMetric(PixelMetric mesure, const QStyleOption* option, const QWidget* controle) const {
  switch (mesure) {
    // DessinerAscenseur takes its margins from this thickness, so a change here moves them too.
    case PM_ScrollBarExtent:
      return 12;
    case PM_LayoutLeftMargin:
    case PM_LayoutTopMargin:
    case PM_LayoutRightMargin:
    case PM_LayoutBottomMargin:
      return 16;
    case PM_LayoutHorizontalSpacing:
    case PM_LayoutVerticalSpacing:
    case PM_MenuBarHMargin:
      return 8;
    case PM_MenuHMargin:
    case PM_MenuVMargin:
      return 4;
    case PM_MenuPanelWidth:
    case PM_TabBarBaseOverlap:
      return 1;
    case PM_MenuBarItemSpacing:
    case PM_TabBarTabShiftVertical:
      return 0;
    case PM_TabBarTabHSpace:
      return 28;
    case PM_TabBarTabVSpace:
      return 20;
    default:
      return QProxyStyle::pixelMetric(mesure, option, controle);
  }
}

int Style::styleHint(StyleHint indication, const QStyleOption* option, const QWidget* controle,
                     QStyleHintReturn* retour) const {
  // Zero means "no" here: the list of a combo box opens as a drop-down, and disabled text has no
  // relief. As a duration it turns the animations of widgets off.
  switch (indication) {
    case SH_ScrollBar_ContextMenu:  // it would run a loop of its own
    case SH_ComboBox_Popup:
    case SH_EtchDisabledText:
    case SH_Widget_Animation_Duration:
      return 0;
    default:
      return QProxyStyle::styleHint(indication, option, controle, retour);
  }
}

QSize Style::sizeFromContents(ContentsType type, const QStyleOption* option, const QSize& contenu,
                              const QWidget* controle) const {
  const QSize taille = QProxyStyle::sizeFromContents(type, option, contenu, controle);
  switch (type) {
    case CT_PushButton:
    case CT_LineEdit:
    case CT_ComboBox:
    case CT_SpinBox:
      // The height ignores the one from Fusion, so that fields and buttons of the same font line
      // up in a row. A font 14 high would give 24 and is raised to 26; one of 20 gives 30.
      return {taille.width() + 2 * kMargeTexte, std::max(option->fontMetrics.height() + 10, kHauteurChamp)};
    case CT_ItemViewItem:
      return taille.expandedTo({0, 22});
    case CT_MenuBarItem:
      // Starts from the bare contents, not from `taille`, which already holds the margins of
      // Fusion.
      return contenu + QSize(16, 14);
    case CT_MenuItem:
      return ApparenceMenu::De(controle).MesurerElement(*static_cast<const QStyleOptionMenuItem*>(option));
    default:
      return taille;
  }
}

QRect Style::subElementRect(SubElement element, const QStyleOption* option, const QWidget* controle) const {
  const auto* cadre = qstyleoption_cast<const QStyleOptionFrame*>(option);
  // A line edit without a frame, like the one inside a spin box, has a width of 0 here. It gets no
  // margin, as the control around it has already set one.
  if (element == SE_LineEditContents && cadre && cadre->lineWidth > 0) {
    return option->rect.adjusted(kMargeTexte, 1, -kMargeTexte, -1);
  }
  return QProxyStyle::subElementRect(element, option, controle);
}

QRect Style::subControlRect(ComplexControl type, const QStyleOptionComplex* option, SubControl partie,
                            const QWidget* controle) const {
  // DessinerAscenseur uses the same function, so a click lands on the part that is seen there.
  if (type == CC_ScrollBar) return PartieAscenseur(*static_cast<const QStyleOptionSlider*>(option), partie);
  if ((type == CC_ComboBox && partie == SC_ComboBoxEditField) ||
      (type == CC_SpinBox && partie == SC_SpinBoxEditField)) {
    // Keeps 5 pixels before the text and 20 after it for the arrows: a field 100 wide leaves 75.
    // In a right-to-left layout the rectangle is mirrored and the 20 are on the left.
    return visualRect(option->direction, option->rect, option->rect.adjusted(kMargeTexte, 2, -kLargeurFleche + 2, -2));
  }
  return QProxyStyle::subControlRect(type, option, partie, controle);
}

void Style::drawPrimitive(PrimitiveElement element, const QStyleOption* option, QPainter* peintre,
                          const QWidget* controle) const {
  switch (element) {
    case PE_PanelButtonCommand:
      return DessinerBouton(*peintre, *option);
    case PE_PanelLineEdit: {
      const auto* cadre = qstyleoption_cast<const QStyleOptionFrame*>(option);
      // Same test as in subElementRect. Without a frame, only the background is filled, and the
      // outline is left to the control that holds the editor.
      if (cadre && cadre->lineWidth > 0) return DessinerChamp(*peintre, *option);
      return peintre->fillRect(option->rect, option->palette.base());
    }
    case PE_FrameLineEdit:
      return DessinerChamp(*peintre, *option, false);
    case PE_Frame:  // square, as what it holds is
      return DessinerBoite(*peintre, option->rect, Qt::transparent,
                           Teinte(*option, Est(*option, State_HasFocus) ? QPalette::Highlight : QPalette::Mid), 1, 0);
    case PE_FrameGroupBox:  // under its title
      // The box starts below the line of the title: with a font 14 high its top comes down by 20.
      return DessinerBoite(*peintre, option->rect.adjusted(0, option->fontMetrics.height() + 6, 0, 0), Qt::transparent,
                           Teinte(*option, QPalette::Midlight));
    case PE_FrameTabWidget:
      // Takes the Active group by name, so the page stays white even when the tab widget is
      // disabled, where Base would turn to the pale colour.
      peintre->fillRect(option->rect, option->palette.color(QPalette::Active, QPalette::Base));
      return peintre->fillRect(QRect(option->rect.topLeft(), QSize(option->rect.width(), 1)),
                               option->palette.midlight());
    case PE_IndicatorCheckBox:
    case PE_IndicatorRadioButton:
      return DessinerIndicateur(*peintre, *option, element == PE_IndicatorRadioButton);
    // The frame appears only once the focus has been moved with the keyboard, so a mouse click
    // does not leave one behind.
    case PE_FrameFocusRect:
      // Buttons show the focus in their face, lists in their selection.
      if (!Est(*option, State_KeyboardFocusChange) || dynamic_cast<const QAbstractItemView*>(controle)) return;
      if (controle && controle->inherits("QPushButton")) return;
      return DessinerBoite(*peintre, option->rect, Qt::transparent, Teinte(*option, QPalette::Highlight));
    case PE_PanelMenu:
      return ApparenceMenu::De(controle).DessinerFond(*peintre, *option);
    // Returning without drawing is what removes these frames and panels; in the default branch
    // Fusion would paint its own.
    case PE_FrameMenu:
    case PE_FrameTabBarBase:
    case PE_PanelMenuBar:
    case PE_FrameStatusBarItem:
    case PE_PanelScrollAreaCorner:
      return;
    default:
      return QProxyStyle::drawPrimitive(element, option, peintre, controle);
  }
}

void Style::drawControl(ControlElement element, const QStyleOption* option, QPainter* peintre,
                        const QWidget* controle) const {
  switch (element) {
    case CE_PushButtonLabel: {
      // The option is const, so a copy carries the changed palette. The base class then draws icon
      // and text with it, in the light colour when the face is filled.
      QStyleOptionButton bouton = *static_cast<const QStyleOptionButton*>(option);
      bouton.palette.setColor(QPalette::ButtonText, CouleurTexteBouton(bouton));
      return QProxyStyle::drawControl(element, &bouton, peintre, controle);
    }
    // Track and filled part are both drawn in this step. CE_ProgressBarContents below therefore
    // draws nothing, or Fusion would paint a second bar over this one.
    case CE_ProgressBarGroove:
      return DessinerJauge(*peintre, *static_cast<const QStyleOptionProgressBar*>(option));
    case CE_TabBarTabShape:
      return DessinerOnglet(*peintre, *option);
    case CE_MenuBarItem:
      return DessinerTitreDeMenu(*peintre, *static_cast<const QStyleOptionMenuItem*>(option));
    case CE_MenuItem:
      return ApparenceMenu::De(controle).DessinerElement(*peintre, *static_cast<const QStyleOptionMenuItem*>(option),
                                                         controle);
    case CE_ProgressBarContents:
    case CE_MenuBarEmptyArea:
    case CE_MenuEmptyArea:
      return;
    default:
      return QProxyStyle::drawControl(element, option, peintre, controle);
  }
}

void Style::drawComplexControl(ComplexControl type, const QStyleOptionComplex* option, QPainter* peintre,
                               const QWidget* controle) const {
  // The place of an arrow comes from the same rectangle that Qt uses for clicks, so the two move
  // together. The offset is only visual: 1 down for the upper arrow of a spin box and 1 up for the
  // lower one bring the pair closer.
  const auto fleche = [&](SubControl partie, QPointF decalage, Qt::ArrowType sens, double taille) {
    const QPointF centre = QRectF(subControlRect(type, option, partie, controle)).center() + decalage;
    DessinerChevron(*peintre, centre, sens, Teinte(*option, QPalette::Highlight), taille);
  };
  switch (type) {
    case CC_ScrollBar:
      return DessinerAscenseur(*peintre, *static_cast<const QStyleOptionSlider*>(option));
    case CC_ComboBox:
      // The field fills the whole control, so it must come before the arrow that lies on it.
      DessinerChamp(*peintre, *option);
      return fleche(SC_ComboBoxArrow, {-3, 0}, Qt::DownArrow, 3.5);
    case CC_SpinBox:
      DessinerChamp(*peintre, *option);
      fleche(SC_SpinBoxUp, {-2, 1}, Qt::UpArrow, 2.5);
      return fleche(SC_SpinBoxDown, {-2, -1}, Qt::DownArrow, 2.5);
    default:
      return QProxyStyle::drawComplexControl(type, option, peintre, controle);
  }
}
