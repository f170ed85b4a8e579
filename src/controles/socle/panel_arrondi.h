#pragma once

#include <optional>

#include "controles/socle/arrondi.h"
#include "controles/socle/evenement.h"

// A panel with rounded corners; it takes those of its ancestors unless it is given others.
class TQoCustomPanelArrondi : public AvecArrondi<QWidget> {
 public:
  explicit TQoCustomPanelArrondi(QWidget* parent = nullptr);

  std::optional<TColor> GetColor() const { return FColor; }
  void SetColor(std::optional<TColor> couleur);  // nothing: its parent shows through
  TNotifyEvent OnResize;

 protected:
  virtual QBrush Fond() const;
  void paintEvent(QPaintEvent* evenement) override;
  void resizeEvent(QResizeEvent* evenement) override;

 private:
  std::optional<TColor> FColor;
};

class TQoPanelArrondi : public TQoCustomPanelArrondi {
 public:
  using TQoCustomPanelArrondi::TQoCustomPanelArrondi;

  const std::string& GetCaption() const { return FCaption; }
  void SetCaption(std::string texte);
  Qt::Alignment Alignment = Qt::AlignCenter;

 protected:
  void paintEvent(QPaintEvent* evenement) override;

 private:
  std::string FCaption;
};
