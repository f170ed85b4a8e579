/*
 * Paints a rounded panel filled with its own colour, and in the derived class a caption on top.
 * The setters store their value and call update(), so the change shows at the next paint event.
 */
#include "controles/socle/panel_arrondi.h"

#include "controles/socle/canvas.h"

TQoCustomPanelArrondi::TQoCustomPanelArrondi(QWidget* parent) : AvecArrondi(parent) {
  Arrondi().SetParentRayonCourbure(true);
  Arrondi().SetParentCoinsArrondis(true);
  Arrondi().SetLargeurBordure(1);
}

void TQoCustomPanelArrondi::SetColor(std::optional<TColor> couleur) {
  FColor = couleur;
  update();
}

// Without a colour this is an empty brush, which fills nothing.
QBrush TQoCustomPanelArrondi::Fond() const { return FColor ? QBrush(EnQt(*FColor, palette())) : QBrush(); }

void TQoCustomPanelArrondi::paintEvent(QPaintEvent*) {
  QPainter peintre(this);
  Arrondi().AppliquerArrondis(peintre, Fond());
}

void TQoCustomPanelArrondi::resizeEvent(QResizeEvent*) { Declencher(OnResize); }

void TQoPanelArrondi::SetCaption(std::string texte) {
  FCaption = std::move(texte);
  setAccessibleName(EnQt(FCaption));
  update();
}

void TQoPanelArrondi::paintEvent(QPaintEvent* evenement) {
  // The base paints first, or its fill would cover the caption.
  TQoCustomPanelArrondi::paintEvent(evenement);
  if (FCaption.empty()) return;
  TCanvas(*this).DrawText(DepuisQt(contentsRect()), FCaption, Alignment);
}
