/*
 * Skinned scroll bar, gauge, panels and scroll box, and a maker of plain labels. Most only set
 * their size, frame or font when built. The gauge keeps the colour given to SetQoCouleur and lays
 * it over the palette again each time a skin is applied.
 */
#include "controles/champs/panneaux.h"

#include <QLabel>
#include <QStyleOption>

TQobsSkinScrollBar::TQobsSkinScrollBar(Qt::Orientation sens, QWidget* parent) : AvecSkin(sens, parent) {
  connect(this, &QScrollBar::valueChanged, this, [this] { Declencher(OnChange); });
}

TQobsSkinGauge::TQobsSkinGauge(QWidget* parent) : AvecSkin(parent) {
  setTextVisible(false);
  setValue(0);
  resize(width(), 17);
}

void TQobsSkinGauge::InitialiserLimites(int minimum, int maximum, int valeur) {
  setRange(minimum, std::max(minimum, maximum));
  // QProgressBar ignores a value outside its range, so it is clamped first. Limits of 10 and 5
  // become 10 and 10, and a value of 7 becomes 10.
  setValue(std::clamp(valeur, minimum, std::max(minimum, maximum)));
}

void TQobsSkinGauge::SetQoCouleur(TColor couleur) {
  FCouleur = couleur;
  QPalette teintes = palette();
  teintes.setColor(QPalette::Highlight, EnQt(couleur, teintes));
  setPalette(teintes);
}

void TQobsSkinGauge::AppliquerSkin(TQobsSkinData&) {
  if (FCouleur) SetQoCouleur(*FCouleur);
}

// To Qt a range from 0 to 0 means endless; here it is a job with nothing to do.
void TQobsSkinGauge::initStyleOption(QStyleOptionProgressBar* option) const {
  QProgressBar::initStyleOption(option);
  if (Infinie) {
    option->minimum = option->maximum = 0;
  } else if (minimum() == 0 && maximum() == 0) {
    // Only the drawing is told of a range from 0 to 1; the widget keeps its own.
    option->maximum = 1;
  }
}

TQobsSkinPanel::TQobsSkinPanel(QWidget* parent) : AvecSkin(parent) {
  setFrameShape(QFrame::StyledPanel);
  resize(width(), 17);
}

TQobsSkinPanelEdit::TQobsSkinPanelEdit(QWidget* parent) : TQobsSkinPanel(parent) {
  setFont(EnQt(TFont{.Style = kGras}));
}

TRect TQobsSkinPanelEdit::ClientRectEdit(EnumTypeEdition type) const {
  return type == EnumTypeEdition::TE_CHAINE ? TRect{2, 2, width(), height()} : TRect{2, 1, width() - 1, height()};
}

TQobsSkinScrollBox::TQobsSkinScrollBox(QWidget* parent) : AvecSkin(parent) { setWidgetResizable(true); }

QLabel* Etiquette(std::string_view texte, QWidget* parent) {
  auto* etiquette = new QLabel(parent);
  // Set before the text, so that "<b>" is shown as written and not read as markup.
  etiquette->setTextFormat(Qt::PlainText);
  etiquette->setText(EnQt(texte));
  return etiquette;
}
