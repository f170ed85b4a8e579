/*
 * A combo box that reports through two handlers and can be filled silently. The constructor wires
 * Qt's signals to them once. The Init methods hold OnChange empty while they work, and OnClick
 * needs no such care because Qt sends activated only for a choice by the user.
 */
#include "controles/champs/combo.h"

#include <QAbstractItemView>
#include <QScrollBar>
#include <QWheelEvent>

#include "controles/socle/conversions.h"
#include "plateforme/valeur_provisoire.h"

TQobsSkinComboBox::TQobsSkinComboBox(QWidget* parent) : AvecSkin(parent) {
  resize(width(), 17);
  setFocusPolicy(Qt::StrongFocus);  // not by the wheel
  connect(this, &QComboBox::currentIndexChanged, this, [this] { Declencher(OnChange); });
  connect(this, &QComboBox::activated, this, [this] { Declencher(OnClick); });
}

int TQobsSkinComboBox::FindItem(std::string_view texte) const { return findText(EnQt(texte), Qt::MatchFixedString); }

int TQobsSkinComboBox::SelectItem(std::string_view texte) {
  const int position = FindItem(texte);
  if (position >= 0) setCurrentIndex(position);
  return position;
}

void TQobsSkinComboBox::InitClear() {
  const ValeurProvisoire<TNotifyEvent> silence(OnChange, {});
  clear();
}

void TQobsSkinComboBox::InitAddStrComboBox(std::string_view texte, const QVariant& objet) {
  const ValeurProvisoire<TNotifyEvent> silence(OnChange, {});
  // Qt selects the first item added to an empty box. Putting back the earlier index, -1 in that
  // case, undoes this.
  const int choisi = currentIndex();
  addItem(EnQt(texte), objet);
  setCurrentIndex(choisi);
}

void TQobsSkinComboBox::InitIndex(int position) {
  const ValeurProvisoire<TNotifyEvent> silence(OnChange, {});
  setCurrentIndex(position);
}

void TQobsSkinComboBox::showPopup() {
  int largeur = 0;
  for (int i = 0; AutoListSize && i < count(); ++i) {
    largeur = std::max(largeur, view()->fontMetrics().horizontalAdvance(itemText(i)) + 20);
  }
  const int ascenseur = count() > maxVisibleItems() ? view()->verticalScrollBar()->sizeHint().width() : 0;
  // With AutoListSize off, largeur stays 0 and any earlier minimum is lifted. The bar's width is
  // added so that it does not cover the longest item.
  view()->setMinimumWidth(largeur > width() ? largeur + ascenseur : 0);
  QComboBox::showPopup();
}

// It is the page's: who scrolls there chooses nothing.
void TQobsSkinComboBox::wheelEvent(QWheelEvent* evenement) { evenement->ignore(); }
