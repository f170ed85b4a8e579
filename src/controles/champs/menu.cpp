/*
 * Context menus that hold their caller until they close, with helpers that look for the first and
 * last visible items. AjouterElement makes the items of a popup and of its sub-menus alike. Popup
 * calls the opening handler, places and opens the menu, waits, then calls the closing handler. The
 * skinned menu works out its colours again at each opening, from the skin data it finds then.
 */
#include "controles/champs/menu.h"

#include <QScreen>
#include <algorithm>

#include "controles/peau/skin_data.h"
#include "controles/socle/arrondi.h"
#include "controles/socle/bureau.h"
#include "controles/socle/skinnable.h"

namespace {

TColor Nuancer(TColor couleur, double sens) {
  CouleurHSL hsl = TUtilitairesCouleur::RGBtoHSL(couleur);
  // `sens` gives the direction: at 1 a saturation of 50 becomes 50.3 and a luminance of 50 becomes
  // 50.07. The clamps keep both on their scale of 0 to 100.
  hsl.Saturation = std::clamp(hsl.Saturation + sens * 0.3, 0.0, 100.0);
  hsl.Luminance = std::clamp(hsl.Luminance + sens * 0.07, 0.0, 100.0);
  return TUtilitairesCouleur::HSLtoRGB(hsl);
}

}  // namespace

QAction& AjouterElement(QMenu& menu, std::string_view caption, TNotifyEvent surClic, bool actif) {
  if (caption == "-") return *menu.addSeparator();
  QAction& element = *menu.addAction(EnQt(caption));
  element.setEnabled(actif);
  // Tested before the next statement moves the handler away.
  if (!surClic) ApparenceMenu::MarquerCommeTitre(element);
  QObject::connect(&element, &QAction::triggered, [surClic = std::move(surClic)] { Declencher(surClic); });
  return element;
}

QAction& TQoPopupMenu::Ajouter(std::string_view caption, TNotifyEvent surClic, bool actif) {
  return AjouterElement(*this, caption, std::move(surClic), actif);
}

void TQoPopupMenu::Popup(int x, int y) {
  Declencher(OnInitBeforePopup);
  // Comes after OnInitBeforePopup, which may still fill the menu. An empty one does not open, and
  // OnPopupClosed is not called.
  if (isEmpty()) return;
  const int largeur = sizeHint().width();
  const QScreen* ecran = QGuiApplication::screenAt({x, y});
  if (Alignment == Qt::AlignRight) x -= largeur;
  if (PositionnementLikeBarMenu && ecran) {
    // Qt's right() is the last column inside, hence the + 1. On a monitor from 0 to 1919, a menu
    // 200 wide asked for at 1800 opens at 1720. The left edge wins if the menu is wider than the
    // monitor.
    x = std::max(std::min(x, ecran->geometry().right() + 1 - largeur), ecran->geometry().left());
  }
  popup({x, y});
  Bureau::Courant().AttendreFermeture(*this);
  FaireApresFermeture();
}

void TQoPopupMenu::resizeEvent(QResizeEvent* evenement) {
  QMenu::resizeEvent(evenement);
  // The mask is cut for one size, so each resize needs a new one.
  setMask(TQoCustomArrondi::CalculerMasque(size(), kCoinsMaison, FlatMenu ? RayonCourbure : 0));
}

TQoSkinPopupMenu::TQoSkinPopupMenu(QWidget* controle) : TQoPopupMenu(controle) {
  static_cast<ApparenceMenu&>(*this) = DuSkin();
}

void TQoSkinPopupMenu::Popup(int x, int y) {
  if (const TQobsSkinData* skinData = TOutilSkinnable::ChercherSkinDataParent(*this)) {
    const TJeuxCouleurs& jeu = skinData->GetSkinJeuxCouleurs();
    SelectedColor = SelectedBorderColor = jeu.CouleurFoncee;
    if (Degrade) {
      Color = BarColor = Nuancer(jeu.CouleurLight, -1);
      EndGradientColor = Nuancer(jeu.CouleurMoyen1, 1);
      SelectedBorderColor = jeu.CouleurMoyen1;
      SeparatorColor = jeu.CouleurFoncee;
    }
  }
  TQoPopupMenu::Popup(x, y);
}

int TMenuUtilitaires::GetFirstVisibleMenuIndex(const QMenu& menu) {
  const QList<QAction*> elements = menu.actions();
  const auto premier = std::ranges::find_if(elements, &QAction::isVisible);
  return premier == elements.end() ? 0 : static_cast<int>(premier - elements.begin());
}

int TMenuUtilitaires::GetLastVisibleMenuIndex(const QMenu& menu) {
  const QList<QAction*> elements = menu.actions();
  int dernier = static_cast<int>(elements.size()) - 1;
  while (dernier > 0 && !elements[dernier]->isVisible()) --dernier;
  // An empty menu gives -1 above, raised here to 0. Index 0 may thus be no visible item, which is
  // why IsLastMenuVisible tests the item itself first.
  return std::max(dernier, 0);
}

bool TMenuUtilitaires::IsLastMenuVisible(const QMenu& menu, const QAction& element) {
  return element.isVisible() && menu.actions().value(GetLastVisibleMenuIndex(menu)) == &element;
}
